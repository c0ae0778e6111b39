import QtQuick
import Veldrin

// A picture of a player in the 3D view, on the field's ground, to tap on.
TileButton {
    id: tile

    property alias picture: figure.picture

    width: 88
    height: 84

    Rectangle { // sets the ring apart from the ground
        anchors.fill: parent
        anchors.margins: 3
        radius: parent.radius - 3
        visible: tile.isChosen
        color: "transparent"
        border.color: Theme.surface
        border.width: 2
    }
    PictureView {
        id: figure

        anchors.fill: parent
        anchors.margins: 4
    }

    Accessible.role: Accessible.RadioButton
    Accessible.checked: isChosen
}

import QtQuick
import Veldrin

// A picture of a player in the 3D view, on the field's ground, to tap on: what is chosen has a ring.
Rectangle {
    id: tile

    property color ground: "transparent" // fields may have no color of their own
    property alias picture: figure.picture
    property string name // as it is spoken
    property bool isChosen: false

    signal clicked

    width: 88
    height: 84
    radius: Theme.radius
    color: Qt.tint(ground.a > 0 ? ground : Theme.box, Qt.alpha(Theme.text, area.pressed || area.containsMouse ? 0.08 : 0))
    border.color: isChosen ? Theme.accent : Theme.line
    border.width: isChosen ? 3 : 1
    activeFocusOnTab: true
    Keys.onSpacePressed: clicked()

    FocusRing {}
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
    HintArea {
        id: area

        anchors.fill: parent
        hint: tile.name
        onClicked: if (!hasToldName) tile.clicked()
    }

    Accessible.role: Accessible.RadioButton
    Accessible.name: name
    Accessible.checked: isChosen
    Accessible.onPressAction: clicked()
}

import QtQuick
import Veldrin

// A picture with its name below, one of several to choose from.
Item {
    id: tile

    property string text
    property alias picture: view.picture
    property bool chosen: false

    signal clicked

    width: 104
    height: 88

    Rectangle {
        x: 4
        width: parent.width - 8
        height: parent.height - 20
        radius: Theme.radius
        color: tile.chosen ? Theme.accent : area.pressed || area.containsMouse ? Theme.line : Theme.box

        Icon {
            anchors.centerIn: parent
            visible: view.isEmpty
            name: "picture"
            color: Theme.mute
        }
        PictureView {
            id: view

            anchors.fill: parent
            anchors.margins: 3
        }
    }
    ThemedText {
        x: 3
        y: parent.height - 18
        width: parent.width - 6
        height: 18
        horizontalAlignment: Text.AlignHCenter
        verticalAlignment: Text.AlignVCenter
        text: tile.text
        elide: Text.ElideRight
        size: Theme.labelSize
        fontSizeMode: Text.HorizontalFit
        minimumPixelSize: 11
        color: tile.chosen ? Theme.text : Theme.mute
    }
    TouchArea {
        id: area

        anchors.fill: parent
        hoverEnabled: true
        onClicked: tile.clicked()
    }

    Accessible.role: Accessible.RadioButton
    Accessible.name: text
    Accessible.checked: chosen
    Accessible.onPressAction: clicked()
}

import QtQuick
import Veldrin

// A badge that a player has or not.
Rectangle {
    id: look

    required property DualToggle toggle
    property alias picture: icon.picture
    property string text

    implicitHeight: Theme.touchSize
    radius: Theme.radius
    color: toggle.isActive ? Qt.alpha(Theme.accent, 0.25) : Theme.box
    border.color: Theme.accent
    border.width: toggle.isActive ? 1 : 0

    Row {
        anchors.centerIn: parent
        spacing: 6

        PictureView {
            id: icon

            width: 26
            height: 26
            anchors.verticalCenter: parent.verticalCenter
        }
        ThemedText {
            width: Math.min(implicitWidth, look.width - 44)
            text: look.text
            size: Theme.labelSize
            elide: Text.ElideRight
            anchors.verticalCenter: parent.verticalCenter
        }
    }
    PressArea {
        anchors.fill: parent
        button: look.toggle
        name: look.text
    }
}

import QtQuick
import Veldrin

// The box of something that is ticked or not. Whatever it stands on takes the taps.
Rectangle {
    id: mark

    property bool on

    width: 24
    height: 24
    radius: 6
    color: on ? Theme.accent : "transparent"
    border.color: on ? Theme.accent : Theme.mute
    border.width: 2

    Icon {
        anchors.centerIn: parent
        visible: mark.on
        name: "check"
        size: 18
        color: Theme.onAccent
    }
}

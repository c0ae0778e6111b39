import QtQuick
import Veldrin

// Marks the control that the Tab key has come to. It stands around the control it is put into.
Rectangle {
    anchors.fill: parent
    anchors.margins: -4
    radius: parent.radius + 4
    color: "transparent"
    border.color: Theme.accent
    border.width: 2
    visible: parent.activeFocus
}

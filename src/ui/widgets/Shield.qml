import QtQuick
import Veldrin

// Keeps the pointer from what lies behind.
TouchArea {
    anchors.fill: parent
    acceptedButtons: Qt.AllButtons
    hoverEnabled: true
    onWheel: wheel => wheel.accepted = true
}

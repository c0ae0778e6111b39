import QtQuick
import Veldrin

// Keeps the pointer from what lies behind.
TouchArea {
    id: shield

    anchors.fill: parent
    acceptedButtons: Qt.AllButtons
    hoverEnabled: true
    onWheel: wheel => wheel.accepted = true

    // A finger that acted as the mouse here would keep all others from the buttons beside it.
    MultiPointTouchArea {
        anchors.fill: parent
        enabled: shield.enabled // a mouse area switches off nothing but itself
        mouseEnabled: false
    }
}

import QtQuick
import Veldrin

// How fast the program runs, for those who develop it.
Rectangle {
    id: frameRateWindow

    required property HUDFPS hud

    objectName: "frameRateWindow"
    x: hud.startRect.x
    y: hud.startRect.y
    width: hud.startRect.width
    height: hud.startRect.height
    radius: 8
    color: "#a0000000"

    Text {
        anchors.centerIn: parent
        text: frameRateWindow.hud.text
        color: frameRateWindow.hud.color
        font.pixelSize: 13
    }

    TouchArea {
        anchors.fill: parent
        enabled: frameRateWindow.hud.allowDrag
        drag.target: parent
        onPositionChanged: frameRateWindow.hud.MoveTo(parent.x, parent.y) // each measure puts the window there
    }
}

import QtQuick
import Veldrin

// The messages over the window. When they are more than it holds, the last ones are seen.
Item {
    id: look

    required property ScreenDebugLog log

    clip: true

    Text {
        id: words

        objectName: "Screen Debug Log"
        x: 12
        y: Math.min(0, parent.height - height)
        width: Math.min(implicitWidth, parent.width - 24)
        text: look.log.text
        textFormat: Text.PlainText
        wrapMode: Text.Wrap
        font.pixelSize: 13
        color: "black"
        z: 1
    }
    Rectangle { // on grass and in the dark, too
        anchors.fill: words
        anchors.margins: -4
        radius: 4
        color: "#c0ffffff"
        visible: words.text
    }
}

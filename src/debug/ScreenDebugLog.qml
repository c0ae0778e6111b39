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
        width: parent.width - 24
        text: look.log.text
        textFormat: Text.PlainText
        wrapMode: Text.Wrap
        font.pixelSize: 13
        color: "black"
        z: 1
    }
    Rectangle { // on grass and in the dark, too
        x: words.x - 4
        y: words.y - 4
        width: words.contentWidth + 8
        height: words.height + 8
        radius: 4
        color: "#c0ffffff"
        visible: words.text
    }
}

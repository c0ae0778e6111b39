import QtQuick
import Veldrin

// Words of the interface. `size` is one of Theme.labelSize, textSize and titleSize.
Text {
    property alias size: words.font.pixelSize

    id: words

    color: Theme.text
    font.pixelSize: Theme.textSize
    textFormat: Text.PlainText
}

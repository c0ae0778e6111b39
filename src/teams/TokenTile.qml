import QtQuick
import Veldrin

// A token to tap on, with its `text` below.
TileButton {
    id: tile

    property alias token: preview.token
    property alias hasTagRoom: preview.hasTagRoom

    PlayerPreview {
        id: preview

        anchors.fill: parent
        anchors.margins: 8
        anchors.bottomMargin: tile.text ? 26 : 8
    }
    ThemedText {
        anchors.horizontalCenter: parent.horizontalCenter
        anchors.bottom: parent.bottom
        anchors.bottomMargin: 6
        width: Math.min(implicitWidth, parent.width - 8)
        text: tile.text
        size: Theme.labelSize
        elide: Text.ElideRight
    }
}

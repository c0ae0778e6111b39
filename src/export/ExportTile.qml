import QtQuick
import Veldrin

// One kind of export: a large sign with its name.
TileButton {
    id: tile

    property string icon

    height: 120
    opacity: enabled ? 1 : 0.4
    border.width: 0

    Icon {
        anchors.horizontalCenter: parent.horizontalCenter
        y: 14
        name: tile.icon
        size: 36
        color: Theme.accentInk
    }
    ThemedText {
        x: 6
        y: 58
        width: parent.width - 12
        height: 56
        text: tile.text
        horizontalAlignment: Text.AlignHCenter
        wrapMode: Text.WordWrap
        size: Theme.labelSize
        fontSizeMode: Text.Fit // some languages have longer words and higher lines
        minimumPixelSize: 9
        font.weight: Font.DemiBold
    }
}

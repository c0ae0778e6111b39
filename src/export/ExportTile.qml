import QtQuick
import Veldrin

// One kind of export: a large sign with its name.
TileButton {
    id: tile

    property string icon

    height: 112
    opacity: enabled ? 1 : 0.4
    border.width: 0
    Keys.onReturnPressed: clicked()
    Keys.onEnterPressed: clicked()

    Icon {
        anchors.horizontalCenter: parent.horizontalCenter
        y: 20
        name: tile.icon
        size: 36
        color: Theme.accent
    }
    ThemedText {
        x: 6
        y: 66
        width: parent.width - 12
        height: 40
        text: tile.text
        horizontalAlignment: Text.AlignHCenter
        wrapMode: Text.Wrap
        size: Theme.labelSize
        font.weight: Font.DemiBold
    }
}

import QtQuick
import Veldrin

DialogFrame {
    id: look

    required property MultiSelectionDialog dialog

    controller: dialog
    title: dialog.title
    okText: dialog.okLabel
    okEnabled: dialog.items.anyTicked

    TickListView {
        width: parent.width
        list: look.dialog.items
        caption: look.dialog.itemsLabel
    }
    ThemedText {
        width: parent.width
        height: visible ? implicitHeight + 24 : 0
        visible: !look.dialog.items.count
        horizontalAlignment: Text.AlignHCenter
        verticalAlignment: Text.AlignVCenter
        text: QuendaText.Own.nothingHere
        color: Theme.mute
    }
}

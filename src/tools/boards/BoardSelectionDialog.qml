import QtQuick
import Veldrin

DialogFrame {
    id: look

    required property BoardSelectionDialog dialog
    readonly property bool hasBoth: dialog.staticBoards.count && dialog.animatedBoards.count

    controller: dialog
    title: QuendaText.BOARD_SELECTION_LABEL
    contentWidth: hasBoth ? 832 : 452
    okEnabled: dialog.staticBoards.anyTicked || dialog.animatedBoards.anyTicked

    component Boards: TickListView {
        width: look.hasBoth ? (look.contentWidth - 24) / 2 : look.contentWidth
        visible: list.count
        entryName: "Board"
        pictureSize: Qt.size(80, 56)
        captionStays: true
        listHeight: Math.min(462, look.height - 300) // half a row shows that there are more
    }

    Row {
        width: parent.width
        spacing: 24

        Boards {
            list: look.dialog.staticBoards
            allName: "All Static Boards"
            caption: QuendaText.STATIC_BOARDS_LABEL
        }
        Boards {
            list: look.dialog.animatedBoards
            allName: "All Animated Boards"
            caption: QuendaText.ANIMATED_BOARDS_LABEL
        }
    }
    ToggleRow {
        objectName: "Additional Toggle"
        visible: look.dialog.additionalLabel
        text: look.dialog.additionalLabel
        toggle: look.dialog.additionalToggle
        separated: false
    }
    ThemedText {
        width: parent.width
        height: visible ? implicitHeight + 24 : 0
        visible: !look.dialog.staticBoards.count && !look.dialog.animatedBoards.count
        horizontalAlignment: Text.AlignHCenter
        verticalAlignment: Text.AlignVCenter
        text: QuendaText.Own.nothingHere
        color: Theme.mute
    }
}

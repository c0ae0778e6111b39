import QtQuick
import Veldrin

DialogFrame {
    id: look

    required property SubstitutionDialog dialog

    controller: dialog
    title: QuendaText.SUBSTITUTION_TITLE
    contentWidth: 384
    okEnabled: dialog.players.selectedCount === 2

    PlayerList {
        width: parent.width
        list: look.dialog.players
        caption: QuendaText.Own.whoChanges
        listHeight: Math.min(list.count * Theme.touchSize, look.height - 300)
    }
    ToggleRow {
        objectName: "All Boards Toggle"
        text: QuendaText.SUBSTITUTION_ALLBOARDS
        toggle: look.dialog.allBoardsToggle
        separated: false
    }
}

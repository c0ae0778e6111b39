import QtQuick
import Veldrin

DialogFrame {
    id: look

    required property PlayersSelectionDialog dialog

    controller: dialog
    title: QuendaText.Own.choosePlayers
    contentWidth: 512

    TeamLists {
        picker: look.dialog
    }
}

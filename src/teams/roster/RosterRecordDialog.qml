import QtQuick
import Veldrin

DialogFrame {
    id: look

    required property RosterRecordDialog dialog
    property int chosenNotes: -1 // on every page, once someone chose: 1: the four corners

    controller: dialog
    isWrittenIn: true
    title: QuendaText.Own.records
    subject: dialog.roster.teamName
    contentWidth: 880
    okText: QuendaText.Own.backToList
    cancelText: ""
    onVisibleChanged: chosenNotes = -1
    sideButtons: [
        PushButton {
            id: addButton

            objectName: "Record Add Player Button"
            icon: "plus"
            text: QuendaText.ADD_PLAYER_LABEL
            enabled: look.dialog.roster.canAdd
            onClicked: look.dialog.AddItem()
        },
        IconButton {
            objectName: "Record Delete Button"
            enabled: look.dialog.roster.canRemove
            icon: "bin"
            name: QuendaText.Own.removePlayer
            subject: pager.currentItem?.player
            color: Theme.danger
            onClicked: look.dialog.DeleteCurrentItem()
        },
        PushButton {
            objectName: "Export Single Record Button"
            text: QuendaText.EXPORT_LABEL
            onClicked: look.dialog.ExportRecordDocumentButtonClicked(false)
        },
        PushButton {
            objectName: "Export All Records Button"
            text: QuendaText.EXPORT_ALL
            onClicked: look.dialog.ExportRecordDocumentButtonClicked(true)
        }
    ]

    // From the last field of a record the next one follows, and after all of them, a new player.
    function typeOnPage(index, field) {
        if (index === dialog.roster.players.count)
            return addButton.forceActiveFocus(Qt.TabFocusReason);
        dialog.pages.LerpToPage(index);
        Qt.callLater(() => pager.currentItem.typeIn(field)); // once it is enabled
    }

    Pager {
        id: pager

        width: parent.width
        height: Math.min(600, look.height - 64 - Theme.touchSize - 24 - 24 - 24)
        pages: look.dialog.pages
        model: look.dialog.roster.players
        delegate: PlayerRecordItem {
            width: pager.pageWidth
            height: pager.pageHeight
            dialog: look.dialog
            enabled: ListView.isCurrentItem // the Tab key stays on the page on show
            showsCorners: look.chosenNotes < 0 ? hadOnlyCorners : look.chosenNotes === 1
            onCornersChosen: shown => look.chosenNotes = shown ? 1 : 0
            onTurned: step => look.typeOnPage(index + step, step > 0 ? 0 : -1)
        }
    }
}

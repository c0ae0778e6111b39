import QtQuick
import Veldrin

DialogFrame {
    id: look

    required property DropboxDialog dialog
    readonly property real listHeight: Math.min(448, height - 240)

    controller: dialog
    title: dialog.title
    titleItem.horizontalAlignment: Text.AlignLeft // a name that is no Arabic, either
    okText: QuendaText.SYNC_LABEL
    okEnabled: dialog.downloadItems.anyTicked || dialog.uploadItems.anyTicked
    contentWidth: 832
    sideButtons: Row {
        visible: look.dialog.hasTeams
        spacing: 12

        ToggleSwitch {
            objectName: "Include Teams Toggle"
            anchors.verticalCenter: parent.verticalCenter
            toggle: look.dialog.includeTeamsToggle
            name: QuendaText.TEAMS_LABEL
        }
        ThemedText {
            height: Theme.touchSize
            verticalAlignment: Text.AlignVCenter
            text: QuendaText.TEAMS_LABEL
        }
    }

    component Side: Item {
        id: side

        required property TickList list
        required property string entryName
        property alias caption: items.caption
        property string emptyText

        width: (look.contentWidth - 25) / 2
        height: look.listHeight

        TickListView {
            id: items

            width: parent.width
            list: side.list
            entryName: side.entryName
            allName: "Select All " + side.entryName
            captionStays: side.list.count > 0
            listHeight: side.height - Theme.touchSize - 4
        }
        ThemedText {
            anchors.centerIn: parent
            width: parent.width - 48
            visible: !side.list.count
            horizontalAlignment: Text.AlignHCenter
            wrapMode: Text.Wrap
            text: side.emptyText
            color: Theme.mute
        }
    }

    Row {
        spacing: 12

        Side {
            list: look.dialog.downloadItems
            entryName: "Download"
            caption: QuendaText.DOWNLOAD_LABEL
            emptyText: QuendaText.Own.nothingToDownload
        }
        Separator {
            height: look.listHeight
        }
        Side {
            list: look.dialog.uploadItems
            entryName: "Upload"
            caption: QuendaText.Confirmation.UPLOAD_LABEL
            emptyText: QuendaText.Own.nothingToUpload
        }
    }
}

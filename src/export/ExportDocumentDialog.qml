import QtQuick
import Veldrin

DialogFrame {
    id: look

    required property ExportDocumentDialog dialog

    controller: dialog
    title: QuendaText.DOCUMENT_LABEL
    helpTopic: QuickHelpController.EXPORT_DOC
    contentWidth: 720
    closable: true
    okText: ""
    cancelText: ""

    Row {
        id: tiles

        readonly property real tileWidth: (width - 4 * 12) / 5

        width: parent.width
        bottomPadding: 12
        spacing: 12

        ExportTile {
            objectName: "Regular Document Button"
            width: tiles.tileWidth
            icon: "document"
            text: QuendaText.Own.documentRegular
            onClicked: look.dialog.OnRegularExportButtonClicked()
        }
        ExportTile {
            objectName: "Boards Document Button"
            width: tiles.tileWidth
            icon: "boards"
            text: QuendaText.Own.documentBoards
            onClicked: look.dialog.OnBoardsDocumentExportButtonClicked()
        }
        ExportTile {
            objectName: "Vertical Sheet Button"
            width: tiles.tileWidth
            icon: "portrait"
            text: QuendaText.Own.documentVerticalSheet
            onClicked: look.dialog.OnVerticalBoardExportButtonClicked()
        }
        ExportTile {
            objectName: "Horizontal Sheet Button"
            width: tiles.tileWidth
            icon: "landscape"
            text: QuendaText.Own.documentHorizontalSheet
            onClicked: look.dialog.OnHorizontalBoardExportButtonClicked()
        }
        ExportTile {
            objectName: "Player Records Button"
            width: tiles.tileWidth
            icon: "shirt"
            text: QuendaText.Own.documentRecords
            onClicked: look.dialog.OnPlayerRecordExportButtonClicked()
        }
    }
    SettingRow {
        text: QuendaText.Own.documentFormat

        SideSwitch {
            objectName: "Pdf Img Toggle"
            toggle: look.dialog.pdfImgToggle
            options: ["PDF", "JPEG"]
            segmentWidth: 105
        }
    }
    SettingRow {
        text: QuendaText.Own.documentRecords
        separated: false

        SideSwitch {
            objectName: "Team Toggle"
            toggle: look.dialog.teamToggle
            options: look.dialog.teamNames
            names: [QuendaText.Own.homeTeam, QuendaText.Own.awayTeam]
            segmentWidth: 160
        }
    }
}

import QtQuick
import Veldrin

DialogFrame {
    id: look

    required property RepositoryItemAdvancedInfo dialog

    controller: dialog
    title: dialog.title
    closable: true
    contentWidth: 512
    okText: ""
    cancelText: ""
    sideButtons: PushButton {
        objectName: "Delete Button"
        visible: look.dialog.canDelete
        icon: "bin"
        text: QuendaText.DELETE_LABEL
        onClicked: look.dialog.OnDeleteClicked()
    }
    buttons: [
        PushButton {
            objectName: "Web Button"
            visible: look.dialog.hasWebPage
            icon: "web"
            text: QuendaText.Own.webPage
            onClicked: look.dialog.OnLinkClicked()
        },
        PushButton {
            objectName: "Share Button"
            visible: look.dialog.canShare
            icon: "person"
            text: QuendaText.SHARE_LABEL
            onClicked: look.dialog.OnShareClicked()
        },
        PushButton {
            objectName: "Upload Button"
            visible: look.dialog.canUpload
            text: QuendaText.Confirmation.UPLOAD_LABEL
            primary: look.dialog.suggested & 1
            onClicked: look.dialog.OnUploadProjectClicked()
        },
        PushButton {
            objectName: "Download Button"
            visible: look.dialog.canDownload
            text: QuendaText.DOWNLOAD_LABEL
            primary: look.dialog.suggested & 2
            onClicked: look.dialog.OnDownloadProjectClicked()
        },
        PushButton {
            objectName: "Open Button"
            visible: look.dialog.canOpen
            text: QuendaText.OPEN_LABEL
            primary: !(look.dialog.suggested & 3)
            onClicked: look.dialog.OnOpenClicked()
        }
    ]

    Repeater {
        model: look.dialog.facts

        SettingRow {
            required property var modelData

            text: modelData.name

            ThemedText {
                width: Math.min(implicitWidth, 320)
                text: parent.parent.modelData.text
                color: Theme.mute
                wrapMode: Text.Wrap
                horizontalAlignment: Text.AlignRight
            }
        }
    }
    LeadRow {
        objectName: "Import Button"
        visible: look.dialog.canOpen
        icon: "boards"
        text: QuendaText.Own.importBoards
        onClicked: look.dialog.OnImportClicked()
    }
}

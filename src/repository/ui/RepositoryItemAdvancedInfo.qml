import QtQuick
import Veldrin

DialogFrame {
    id: look

    required property RepositoryItemAdvancedInfo dialog

    controller: dialog
    title: dialog.title
    closable: true
    contentWidth: 640
    okText: ""
    cancelText: ""
    sideButtons: PushButton {
        objectName: "Delete Button"
        visible: look.dialog.canDelete
        icon: "bin"
        isDangerous: true
        text: QuendaText.DELETE_LABEL
        onClicked: look.dialog.OnDeleteClicked()
    }
    buttons: [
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
            objectName: "Publish Button"
            visible: look.dialog.canPublish
            text: QuendaText.Repositories.ADVANCED_ACTION_PUBLISH
            primary: look.dialog.suggested === 4
            onClicked: look.dialog.OnPublishClicked()
        },
        PushButton {
            objectName: "Open Button"
            visible: look.dialog.canOpen
            text: QuendaText.OPEN_LABEL
            primary: !look.dialog.suggested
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
        objectName: "Share Button"
        visible: look.dialog.canShare
        icon: "person"
        text: QuendaText.SHARE_LABEL
        onClicked: look.dialog.OnShareClicked()
    }
    LeadRow {
        objectName: "Web Button"
        visible: look.dialog.hasWebPage
        icon: "web"
        text: QuendaText.Own.webPage
        leads: false
        onClicked: look.dialog.OnLinkClicked()
    }
    LeadRow {
        objectName: "Import Button"
        visible: look.dialog.canOpen
        icon: "boards"
        text: QuendaText.Own.importBoards
        onClicked: look.dialog.OnImportClicked()
    }
}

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
        visible: look.dialog.project.canDelete
        icon: "bin"
        isDangerous: true
        text: QuendaText.DELETE_LABEL
        onClicked: look.dialog.project.Delete()
    }
    buttons: [
        PushButton {
            objectName: "Upload Button"
            visible: look.dialog.project.canUpload
            text: QuendaText.Confirmation.UPLOAD_LABEL
            primary: look.dialog.project.suggested & 1
            onClicked: look.dialog.project.Upload()
        },
        PushButton {
            objectName: "Download Button"
            visible: look.dialog.project.canDownload
            text: QuendaText.DOWNLOAD_LABEL
            primary: look.dialog.project.suggested & 2
            onClicked: look.dialog.project.Download()
        },
        PushButton {
            objectName: "Publish Button"
            visible: look.dialog.project.canPublish
            text: QuendaText.Repositories.ADVANCED_ACTION_PUBLISH
            primary: look.dialog.project.suggested === 4
            onClicked: look.dialog.project.Publish()
        },
        PushButton {
            objectName: "Open Button"
            visible: look.dialog.project.canOpen
            text: QuendaText.OPEN_LABEL
            primary: !look.dialog.project.suggested
            onClicked: look.dialog.project.Open()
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
        visible: look.dialog.project.canShare
        icon: "person"
        text: QuendaText.SHARE_LABEL
        onClicked: look.dialog.project.Share()
    }
    LeadRow {
        objectName: "Web Button"
        visible: look.dialog.hasWebPage
        icon: "web"
        text: QuendaText.Own.webPage
        leads: false
        onClicked: look.dialog.project.ShowWebPage()
    }
    LeadRow {
        objectName: "Import Button"
        visible: look.dialog.project.canOpen
        icon: "boards"
        text: QuendaText.Own.importBoards
        onClicked: look.dialog.project.ImportBoards()
    }
}

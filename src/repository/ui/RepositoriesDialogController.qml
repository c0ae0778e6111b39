import QtQuick
import Veldrin

DialogFrame {
    id: look

    required property RepositoriesDialogController dialog
    readonly property int count: dialog.repositories.length
    property bool isAdding: false

    controller: dialog
    title: QuendaText.Own.onlineProjects
    helpTopic: QuickHelpController.REPS
    closable: true
    okText: ""
    cancelText: ""
    buttons: [
        PushButton {
            objectName: "Add Button"
            visible: !look.isAdding
            icon: "plus"
            text: QuendaText.ADD_LABEL
            onClicked: look.isAdding = true
        },
        PushButton {
            objectName: "Add From URL Button"
            visible: look.isAdding
            icon: "web"
            text: QuendaText.Repositories.ADD_FROM_URL
            onClicked: look.dialog.AddFromURL()
        },
        PushButton {
            objectName: "Add From File Button"
            visible: look.isAdding
            icon: "open"
            text: QuendaText.Repositories.ADD_FROM_FILE
            onClicked: look.dialog.AddFromFile()
        }
    ]
    onVisibleChanged: isAdding = false
    onCountChanged: isAdding = false

    ThemedText {
        width: parent.width
        height: implicitHeight + 8
        visible: !look.dialog.repositories.length
        text: QuendaText.Own.noRepositories
        color: Theme.mute
        wrapMode: Text.Wrap
    }
    Repeater {
        model: look.dialog.repositories

        LeadRow {
            required property int index
            required property var modelData

            objectName: "Repository " + modelData.name
            icon: modelData.icon
            text: modelData.name
            note: modelData.user
            onClicked: look.dialog.OnRepositoryClicked(index)
        }
    }
}

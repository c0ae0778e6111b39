import QtQuick
import Veldrin

DialogFrame {
    id: look

    required property RepositoryShareDialog dialog
    readonly property var kindNames: ({
        internal: QuendaText.Repositories.PUBLIC_INTERNAL,
        external: QuendaText.Repositories.PUBLIC_EXTERNAL
    })

    controller: dialog
    title: QuendaText.SHARE_LABEL
    subject: dialog.title
    contentWidth: 560
    firstFocus: emailField

    component Kinds: SettingRow {
        id: kinds

        required property var model
        required property string chosen
        required property string none
        required property string entryName

        signal picked(string kind)

        visible: model.length > 0

        SegmentSwitch {
            objectName: kinds.entryName
            segmentWidth: 112
            options: Array.from(kinds.model, kind => look.kindNames[kind] ?? kinds.none)
            keys: kinds.model
            current: kinds.model.indexOf(kinds.chosen)
            onChosen: index => kinds.picked(kinds.model[index])
        }
    }

    Row {
        width: parent.width
        height: Theme.touchSize + 12
        visible: look.dialog.hasPeople
        spacing: 8

        InputField {
            id: emailField

            objectName: "New Share Email Input Field"
            width: parent.width - addButton.width - 8 - (groups.visible ? groups.width + 8 : 0)
            placeholderText: QuendaText.Repositories.EMAIL_LABEL
            inputMethodHints: Qt.ImhEmailCharactersOnly | Qt.ImhNoAutoUppercase
            text: look.dialog.email
            onTextEdited: look.dialog.email = text
            Keys.onReturnPressed: event => {
                if (text)
                    look.dialog.OnAddCliked(-1);
                else
                    event.accepted = false;
            }
        }
        PushButton {
            id: addButton

            objectName: "Add Share Button"
            icon: "plus"
            enabled: look.dialog.email
            text: QuendaText.ADD_LABEL
            onClicked: look.dialog.OnAddCliked(-1)
        }
        DropDown {
            id: groups

            objectName: "Groups Combobox"
            width: 152
            visible: look.dialog.groups.length > 0
            model: look.dialog.groups
            displayText: QuendaText.Repositories.GROUP_LABEL
            popup.width: 320
            popup.x: mirrored ? 0 : width - popup.width
            popup.onAboutToShow: currentIndex = -1 // none is the one that holds
            onActivated: index => look.dialog.OnAddCliked(index)
        }
    }
    Repeater {
        model: look.dialog.shares

        SettingRow {
            id: share

            required property int index
            required property var modelData

            text: modelData.name

            Row {
                spacing: 4

                PushButton {
                    objectName: "Share " + share.modelData.name
                    enabled: share.modelData.canChange
                    text: share.modelData.canWrite ? QuendaText.Repositories.PERMISSION_WRITE
                                                   : QuendaText.Repositories.PERMISSION_READ
                    onClicked: look.dialog.OnPermissionClicked(share.index)
                }
                IconButton {
                    objectName: "Remove " + share.modelData.name
                    enabled: share.modelData.canDelete
                    icon: "close"
                    name: QuendaText.DELETE_LABEL
                    color: Theme.danger
                    onClicked: look.dialog.OnDeletePressed(share.index)
                }
            }
        }
    }
    ThemedText {
        width: parent.width
        height: implicitHeight + 16
        visible: look.dialog.hasPeople && !look.dialog.shares.length
        text: QuendaText.Own.sharedWithNobody
        color: Theme.mute
        wrapMode: Text.Wrap
    }
    Kinds {
        entryName: "Library"
        text: QuendaText.Repositories.PUBLIC_ACCESS
        model: look.dialog.libraryKinds
        chosen: look.dialog.library
        none: QuendaText.Own.nobody
        onPicked: kind => look.dialog.ChooseLibrary(kind)
    }
    Kinds {
        entryName: "Link"
        text: QuendaText.Repositories.PUBLIC_LINK
        model: look.dialog.linkKinds
        chosen: look.dialog.link
        none: QuendaText.Own.nobody
        onPicked: kind => look.dialog.ChooseLink(kind)
    }
    SettingRow {
        visible: look.dialog.linkAddress
        text: ""
        note: look.dialog.linkAddress
        separated: false

        PushButton {
            objectName: "Copy Share Link Button"
            icon: "copy"
            text: QuendaText.Own.copy
            onClicked: look.dialog.OnLinkCopyLinkClicked()
        }
    }
}

import QtQuick
import Veldrin

DialogFrame {
    id: look

    required property RepositoryPostInputDialog dialog

    controller: dialog
    title: QuendaText.Repositories.ACTION_PUBLISH
    okText: title
    contentWidth: 512
    firstFocus: titleField
    isWrittenIn: true

    Connections {
        target: look.dialog

        function onDateNeeded() {
            dateField.forceActiveFocus();
            dateField.selectAll();
        }
    }
    SettingRow {
        text: QuendaText.Repositories.TITLE_LABEL

        InputField {
            id: titleField

            objectName: "Title Input Field"
            width: 344
            horizontalAlignment: TextInput.AlignLeft
            text: look.dialog.title
            onTextEdited: look.dialog.title = text
        }
    }
    SettingRow {
        text: QuendaText.DATE_LABEL
        note: QuendaText.Own.dateExpected.arg(look.dialog.dateFormat)
        noteColor: look.dialog.validDate ? Theme.mute : Theme.danger

        InputField {
            id: dateField

            objectName: "Date Input Field"
            width: 160
            horizontalAlignment: TextInput.AlignLeft
            maximumLength: look.dialog.dateFormat.length
            inputMethodHints: Qt.ImhDate
            color: look.dialog.validDate ? Theme.text : Theme.danger
            text: look.dialog.date
            onTextEdited: look.dialog.date = text
        }
    }
    SettingRow {
        text: QuendaText.Repositories.POST_TYPE
        note: look.dialog.hasType ? "" : QuendaText.Own.typeNeedsDate
        separated: look.dialog.canAttach

        SegmentSwitch {
            objectName: "Type"
            enabled: look.dialog.hasType
            opacity: enabled ? 1 : 0.4
            segmentWidth: 136
            options: [QuendaText.Repositories.TYPE_POST, QuendaText.Repositories.TYPE_SESSION]
            keys: ["Post", "Session"]
            current: look.dialog.postType
            onChosen: index => look.dialog.postType = index
        }
    }
    ToggleRow {
        objectName: "Attach"
        visible: look.dialog.canAttach
        toggle: look.dialog.attach
        text: QuendaText.Repositories.ATTAH_PROJECT
        separated: false
    }
}

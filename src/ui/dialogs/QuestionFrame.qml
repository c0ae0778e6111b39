import QtQuick
import Veldrin

// The look of a question or a message.
DialogFrame {
    id: look

    required property ConfirmationDialog dialog

    controller: dialog
    contentWidth: 384
    okText: dialog.hasOk ? QuendaText.OK_LABEL : ""
    cancelText: dialog.hasCancel ? QuendaText.CANCEL_LABEL : ""

    ThemedText {
        width: parent.width
        text: look.dialog.dialogText
        wrapMode: Text.Wrap
        lineHeight: 1.2
    }
    Item {
        width: parent.width
        height: 12
        visible: look.dialog.hasCheckbox
    }
    ToggleRow {
        objectName: "Checkbox Toggle"
        visible: look.dialog.hasCheckbox
        text: look.dialog.checkboxText
        toggle: look.dialog.checkboxToggle
        separated: false
    }

    buttons: [
        PushButton {
            objectName: "No Button"
            visible: look.dialog.isQuestion
            text: QuendaText.NO_LABEL
            onClicked: look.dialog.NoButtonClicked()
        },
        PushButton {
            objectName: "Yes Button"
            visible: look.dialog.isQuestion
            text: QuendaText.YES_LABEL
            primary: true
            onClicked: look.dialog.YesButtonClicked()
        }
    ]
}

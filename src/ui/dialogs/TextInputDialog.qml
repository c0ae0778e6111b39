import QtQuick
import Veldrin

DialogFrame {
    id: look

    required property TextInputDialog dialog

    controller: dialog
    okEnabled: dialog.input
    firstFocus: field

    Connections {
        target: look.dialog

        function onStarted() {
            field.selectAll(); // a new text takes the place of the one that was there
        }
    }
    ThemedText {
        width: parent.width
        bottomPadding: 12
        text: look.dialog.dialogText
        wrapMode: Text.Wrap
        lineHeight: 1.2
    }
    InputField {
        id: field

        objectName: "Input Field"
        width: parent.width
        horizontalAlignment: TextInput.AlignLeft // that is on the right in Arabic, also while it is empty
        placeholderText: look.dialog.placeholderText
        text: look.dialog.input
        onTextEdited: look.dialog.input = text
    }
}

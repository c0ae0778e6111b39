import QtQuick
import Veldrin

DialogFrame {
    id: look

    required property TextInputDialog dialog

    controller: dialog
    contentWidth: 384
    okEnabled: dialog.input
    firstFocus: field

    ThemedText {
        width: parent.width
        bottomPadding: 12
        text: look.dialog.dialogText
        wrapMode: Text.WordWrap
        lineHeight: 1.2
    }
    InputField {
        id: field

        objectName: "Input Field"
        width: parent.width
        placeholderText: look.dialog.placeholderText
        text: look.dialog.input
        onTextEdited: look.dialog.input = text
    }
}

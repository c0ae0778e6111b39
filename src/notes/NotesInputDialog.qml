import QtQuick
import Veldrin

DialogFrame {
    id: look

    required property NotesInputDialog dialog

    controller: dialog
    isWrittenIn: true
    title: QuendaText.NOTES_LABEL
    firstFocus: field.area

    Connections {
        target: look.dialog

        function onStarted() {
            field.area.cursorPosition = field.area.length;
        }
    }
    NotesField {
        id: field

        objectName: "Notes Input"
        width: parent.width
        height: 220
        text: look.dialog.input
        onTextChanged: look.dialog.input = text
    }
}

import QtQuick
import Veldrin

// Notes in a record.
Item {
    id: look

    property string text
    property string caption
    readonly property Item field: notes.area

    signal edited(string text)
    signal stepped(int step)

    ThemedText {
        id: heading

        anchors.left: parent.left
        height: text ? 22 : 0
        text: look.caption
        size: Theme.labelSize
        color: Theme.mute
    }
    NotesField {
        id: notes

        objectName: look.objectName ? look.objectName + " Text" : ""
        anchors.fill: parent
        anchors.topMargin: heading.height
        isOnPage: true
        text: look.text
        leave: forward => look.stepped(forward ? 1 : -1)
        onTextChanged: if (text !== look.text) look.edited(text)
    }
}

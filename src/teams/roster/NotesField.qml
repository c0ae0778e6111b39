import QtQuick
import QtQuick.Templates as T
import Veldrin

// Several lines of text that a person writes. The Tab key leads on, as from any other field.
Rectangle {
    id: look

    property string text
    property string caption
    property alias field: area

    signal edited(string text)
    signal stepped(int step)

    radius: Theme.radius
    color: Theme.box
    border.color: area.activeFocus ? Theme.accent : Theme.line
    border.width: area.activeFocus ? 2 : 1

    ThemedText {
        id: heading

        anchors.left: parent.left
        anchors.leftMargin: 12
        y: 8
        visible: text
        text: look.caption
        size: Theme.labelSize
        color: Theme.mute
    }
    Flickable {
        anchors.fill: parent
        anchors.margins: 2
        anchors.topMargin: heading.visible ? 20 : 2
        clip: true
        boundsBehavior: Flickable.StopAtBounds

        T.TextArea.flickable: T.TextArea {
            id: area

            objectName: look.objectName ? look.objectName + " Text" : ""
            padding: 10
            font.pixelSize: Theme.textSize
            color: Theme.text
            selectionColor: Theme.accent
            selectedTextColor: Theme.onAccent
            selectByMouse: true
            wrapMode: TextEdit.Wrap
            textFormat: TextEdit.PlainText
            text: look.text
            onTextChanged: if (text !== look.text) look.edited(text)
            Keys.onTabPressed: look.stepped(1)
            Keys.onBacktabPressed: look.stepped(-1)
        }
    }
}

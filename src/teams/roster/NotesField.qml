import QtQuick
import QtQuick.Templates as T
import Veldrin

// Several lines of text that a person writes. The Tab key leads on, as from any other field.
Rectangle {
    id: look

    property string text
    property string placeholderText
    property alias field: area

    signal edited(string text)
    signal stepped(int step)

    radius: Theme.radius
    color: Theme.box
    border.color: area.activeFocus ? Theme.accent : Theme.line
    border.width: area.activeFocus ? 2 : 1

    Flickable {
        id: scroll

        anchors.fill: parent
        anchors.margins: 2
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

            ThemedText {
                x: area.leftPadding + 2
                y: area.topPadding
                width: parent.width - 2 * x
                visible: !area.length && !area.preeditText
                horizontalAlignment: Text.AlignLeft
                text: look.placeholderText
                color: Theme.mute
            }
        }
    }
}

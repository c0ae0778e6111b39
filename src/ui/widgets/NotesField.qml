import QtQuick
import QtQuick.Templates as T
import Veldrin

// Several lines of text that a person writes; they begin with a capital letter. What does not fit scrolls. The Tab key
// leads on, as from any other field.
Rectangle {
    id: field

    property alias text: area.text
    property alias area: area // which takes the keys
    property string placeholderText
    property bool isOnPage: false // of several, which a swipe turns: then fingers only set the cursor, by a tap
    property var leave: forward => area.nextItemInFocusChain(forward)
                                       .forceActiveFocus(forward ? Qt.TabFocusReason : Qt.BacktabFocusReason)

    implicitWidth: 216
    implicitHeight: 3 * Theme.touchSize
    radius: Theme.radius
    color: Theme.box
    border.color: area.activeFocus ? Theme.accent : Theme.line
    border.width: area.activeFocus ? 2 : 1

    FirstCapital {
        field: area
    }
    Flickable {
        id: scroll

        anchors.fill: parent
        anchors.margins: 2
        clip: true
        boundsBehavior: Flickable.StopAtBounds
        // A swipe sideways is the page's.
        flickableDirection: field.isOnPage ? Flickable.VerticalFlick : Flickable.AutoFlickDirection

        T.TextArea.flickable: T.TextArea {
            id: area

            padding: 10
            font.pixelSize: Theme.textSize
            color: Theme.text
            selectionColor: Theme.accent
            selectedTextColor: Theme.onAccent
            selectByMouse: true
            wrapMode: TextEdit.Wrap
            textFormat: TextEdit.PlainText
            Keys.onTabPressed: field.leave(true)
            Keys.onBacktabPressed: field.leave(false)

            TouchArea {
                anchors.fill: parent
                enabled: field.isOnPage
                fingersOnly: area.activeFocus // a mouse selects then
                cursorShape: Qt.IBeamCursor
                onClicked: mouse => {
                    area.forceActiveFocus(Qt.MouseFocusReason);
                    area.cursorPosition = area.positionAt(mouse.x, mouse.y);
                    Qt.inputMethod.show(); // again, if it was put away
                }
            }
        }
    }
    ThemedText {
        x: 14
        y: 12
        width: parent.width - 28
        visible: !area.length && !area.preeditText
        text: field.placeholderText
        color: Theme.mute
        wrapMode: Text.Wrap
    }
}

import QtQuick
import QtQuick.Templates as T
import Veldrin

// One line of text that a person writes; `textEdited` tells of every change of theirs.
T.TextField {
    id: field

    implicitWidth: 216
    implicitHeight: Theme.touchSize
    leftPadding: 12
    rightPadding: 12
    verticalAlignment: Text.AlignVCenter
    font.pixelSize: Theme.textSize
    color: Theme.text
    selectionColor: Theme.accent
    selectedTextColor: Theme.onAccent
    selectByMouse: true
    autoScroll: activeFocus
    onActiveFocusChanged: if (!activeFocus) ensureVisible(0) // long texts show their beginning

    background: Rectangle {
        radius: Theme.radius
        color: Theme.box
        border.color: field.activeFocus ? Theme.accent : Theme.line
        border.width: field.activeFocus ? 2 : 1
    }

    ThemedText {
        anchors.fill: parent
        anchors.leftMargin: field.leftPadding + 2 // beside the cursor
        anchors.rightMargin: field.rightPadding + 2
        visible: !field.length && !field.preeditText
        text: field.placeholderText
        color: Theme.mute
        LayoutMirroring.enabled: false
        horizontalAlignment: field.effectiveHorizontalAlignment // where one is going to write
        verticalAlignment: Text.AlignVCenter
        elide: Text.ElideRight
    }
    TouchArea { // a finger that scrolls opens no keyboard
        anchors.fill: parent
        enabled: !field.activeFocus
        fingersOnly: true
        cursorShape: Qt.IBeamCursor
        onClicked: mouse => {
            field.pressed(mouse);
            field.forceActiveFocus(Qt.MouseFocusReason);
            field.cursorPosition = field.positionAt(mouse.x - field.leftPadding, mouse.y);
            field.released(mouse);
        }
    }
}

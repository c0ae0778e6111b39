import QtQuick
import Veldrin

// A field of a player. Whatever leads there selects what stands in it, a tap too, so that typing replaces it; the next
// tap sets the cursor. The Tab and Enter keys lead to the next field, whichever that is in the list or page that this one
// belongs to, and the arrows to the controls between them.
InputField {
    id: field

    property bool isTapped: false // and does not have the cursor yet
    property bool isNew: false    // the keyboard came here, and nothing has happened since

    signal stepped(int step)
    signal finished // with the Enter key

    function walk(event, isAtEnd, forward) {
        event.accepted = isAtEnd && !selectedText;
        if (event.accepted)
            nextItemInFocusChain(forward).forceActiveFocus(forward ? Qt.TabFocusReason : Qt.BacktabFocusReason);
    }

    horizontalAlignment: TextInput.AlignLeft
    onActiveFocusChanged: {
        isNew = activeFocus && !isTapped;
        isTapped = false;
        if (!activeFocus)
            return deselect();
        selectAll();
        Qt.callLater(selectAll); // the tap itself sets the cursor after this
    }
    onPressed: isTapped = !activeFocus
    onReleased: {
        if (isNew && (!selectedText || selectedText === text)) // and no part of it was marked
            Qt.callLater(selectAll);
        isNew = false;
    }
    onTextEdited: isNew = false

    Keys.onRightPressed: event => walk(event, cursorPosition === length, !QuendaText.isRightToLeft)
    Keys.onLeftPressed: event => walk(event, cursorPosition === 0, QuendaText.isRightToLeft)
    Keys.onTabPressed: stepped(1)
    Keys.onReturnPressed: finished()
    Keys.onEnterPressed: finished()
    Keys.onBacktabPressed: stepped(-1)
}

import QtQuick
import Veldrin

// A field of a player. Whatever leads there selects what stands in it, a tap too, so that typing replaces it; the next
// tap sets the cursor. The keys that lead on are up to the list or page that the field belongs to.
InputField {
    id: field

    property bool isTapped: false // and does not have the cursor yet
    property bool isNew: false    // the keyboard came here, and nothing has happened since

    signal stepped(int step)
    signal finished // with the Enter key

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

    Keys.onTabPressed: stepped(1)
    Keys.onReturnPressed: finished()
    Keys.onEnterPressed: finished()
    Keys.onBacktabPressed: stepped(-1)
}

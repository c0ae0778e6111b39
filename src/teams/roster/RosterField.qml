import QtQuick
import Veldrin

// A field of a player. What stands in it is selected by whatever leads there, a first tap too, so that typing replaces
// it; a second tap sets the cursor. The keys that lead on are up to the list or page that the field belongs to.
InputField {
    id: field

    property bool isNew: false // nobody has typed or tapped since one came here

    signal stepped(int step)

    horizontalAlignment: TextInput.AlignLeft
    onActiveFocusChanged: {
        isNew = activeFocus;
        if (activeFocus)
            selectAll();
        else
            deselect();
    }
    onReleased: {
        if (isNew && !selectedText)
            selectAll();
        isNew = false;
    }
    onTextEdited: isNew = false

    Keys.onTabPressed: stepped(1)
    Keys.onReturnPressed: stepped(1)
    Keys.onEnterPressed: stepped(1)
    Keys.onBacktabPressed: stepped(-1)
}

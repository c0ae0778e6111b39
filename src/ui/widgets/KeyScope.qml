import QtQuick
import Veldrin

// What lies in it can be used by keys alone: the Tab key goes round from control to control, and the space bar presses
// them (KeyStops.h). A control with keys of its own says `activeFocusOnTab`.
FocusScope {
    id: scope

    readonly property bool hasKeyStops: true
    property Item firstFocus: null // what one types into at once
    property var firstStop: () => null // of the Tab key, if it isn't the first control
    default property alias inside: inside.data

    signal returned // the return key, where it presses nothing

    function takeKeys() {
        (firstFocus ? firstFocus : start).forceActiveFocus();
    }
    function beginAgain() {
        const first = start.nextItemInFocusChain();
        (first === end ? start : first).forceActiveFocus(Qt.TabFocusReason);
    }
    function leaveField() {
        start.forceActiveFocus();
    }

    Keys.onSpacePressed: event => event.accepted = KeyStops.Press(false)
    Keys.onReturnPressed: if (!KeyStops.Press(true)) returned()
    Keys.onEnterPressed: if (!KeyStops.Press(true)) returned()

    Item {
        id: start

        activeFocusOnTab: true
        Keys.onTabPressed: event => {
            const first = scope.firstStop();
            event.accepted = first !== null;
            if (first)
                first.forceActiveFocus(Qt.TabFocusReason);
        }
        Keys.onBacktabPressed: end.nextItemInFocusChain(false).forceActiveFocus(Qt.BacktabFocusReason)
    }
    Item {
        id: inside

        anchors.fill: parent
    }
    Item {
        id: end

        activeFocusOnTab: true
        onActiveFocusChanged: if (activeFocus) scope.beginAgain()
    }
}

import QtQuick
import Veldrin

// A list of which one entry is chosen, by a tap or by the arrow keys: `chosen` tells of these. It is one stop of the Tab
// key, and the buttons on the chosen entry come next. An entry is a list item to screen readers, and says if it is
// selected.
Item {
    id: look

    required property int choice
    property alias model: list.model
    property alias delegate: list.delegate
    property alias currentIndex: list.currentIndex // that stays in sight, whoever chose it
    property alias interactive: list.interactive
    readonly property alias count: list.count
    readonly property alias view: list

    signal chosen(int index)

    function show(index) {
        list.positionViewAtIndex(index, ListView.Contain);
    }
    function step(by) {
        const next = choice + by;
        if (next < 0 || next >= count)
            return;
        forceActiveFocus(); // the buttons go with the choice
        chosen(next);
        show(next);
    }

    activeFocusOnTab: true
    Keys.onUpPressed: step(-1)
    Keys.onDownPressed: step(1)

    ListView {
        id: list

        anchors.fill: parent
        clip: true
        boundsBehavior: Flickable.StopAtBounds
        highlightMoveDuration: 0
        keyNavigationEnabled: false
        cacheBuffer: 0 // rows out of sight are built bit by bit; a half-built one with a DropDown must not be destroyed
    }
}

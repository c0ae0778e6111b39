import QtQuick
import QtQuick.Templates as T
import Veldrin

// A row of equally wide things, in which a finger carries one to another place: the others make room for it, and at
// either end the row goes on under a finger that waits there. If the finger is lost, everything is as before. Each
// delegate is a DraggableScrollItem.
ListView {
    id: list

    required property real itemWidth
    property int itemIndex: -1 // of the one that is carried
    property int targetIndex: -1
    property point hand        // of the finger that carries it, within this item
    readonly property bool isCarrying: itemIndex >= 0
    property bool glides: false // the others do, when they make room
    readonly property bool isMirrored: effectiveLayoutDirection === Qt.RightToLeft
    readonly property real range: Math.max(0, contentWidth - width)

    signal boardOrderChanged(int from, int to)

    function show(index) {
        forceLayout();
        if (index >= 0)
            positionViewAtIndex(index, ListView.Contain);
    }
    function scrollBy(way) {
        contentX = Math.max(originX, Math.min(originX + range, contentX + way));
        carryTo(hand);
    }
    function pickUp(index, place) {
        currentIndex = index; // the list lets go of others that scroll out of sight
        targetIndex = index;
        itemIndex = index;
        glides = true;
        carryTo(place);
    }
    function carryTo(place) {
        hand = place;
        if (!isCarrying)
            return;
        const along = contentX - originX + place.x;
        const slot = Math.floor((isMirrored ? contentWidth - along : along) / itemWidth);
        targetIndex = Math.max(0, Math.min(slot, count - 1));
    }
    function drop() {
        const from = itemIndex;
        glides = false; // they stand there already
        itemIndex = -1;
        if (from >= 0 && from !== targetIndex)
            boardOrderChanged(from, targetIndex);
        show(targetIndex); // all of it
    }
    function cancel() {
        itemIndex = -1;
    }

    orientation: ListView.Horizontal
    highlightFollowsCurrentItem: false
    boundsBehavior: Flickable.StopAtBounds
    interactive: !isCarrying
    clip: true
    onVisibleChanged: cancel()
    onCountChanged: cancel()

    WheelHandler {
        orientation: Qt.Vertical
        onWheel: event => list.scrollBy((list.isMirrored ? 1 : -1) * event.angleDelta.y / 120 * list.itemWidth / 2)
    }
    Timer { // the row goes on under a finger that waits at its end
        readonly property real reach: 64
        readonly property real toLeft: Math.max(0, Math.min(1, 1 - list.hand.x / reach))
        readonly property real toRight: Math.max(0, Math.min(1, 1 - (list.width - list.hand.x) / reach))
        readonly property real way: toRight - toLeft

        running: list.isCarrying && way !== 0
        interval: 16
        repeat: true
        onTriggered: {
            // The nearer to the end, the faster: there, all of a long row goes by in a second.
            const speed = Math.max(2 * list.itemWidth, list.range * way * way);
            list.scrollBy(Math.sign(way) * speed * interval / 1000);
        }
    }

    T.ScrollBar.horizontal: T.ScrollBar {
        id: bar

        height: 12
        leftPadding: 6
        rightPadding: 6
        visible: list.range > 0
        minimumSize: 0.05
        contentItem: Item {
            implicitHeight: 12

            Rectangle {
                y: 6
                width: parent.width
                height: 4
                radius: 2
                color: bar.pressed ? Theme.text : Theme.mute
                opacity: 0.5
            }
        }
    }
}

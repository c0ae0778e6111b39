import QtQuick
import Veldrin

// A team's players side by side: a swipe scrolls them, and each can be pulled out onto the field.
Item {
    id: strip

    required property TeamRosterMenu menu
    required property TeamRoster roster
    required property real room

    width: Math.min(room, list.count * list.tileWidth)
    height: 96
    onVisibleChanged: if (visible) list.positionViewAtBeginning()

    ListView {
        id: list

        // Part of one more shows that there are others.
        readonly property real tileWidth: count * 67 <= strip.room ? 67
                                        : strip.room / (Math.floor(strip.room / 67 - 0.4) + 0.4)

        function scrollTo(place) {
            contentX = Math.max(originX, Math.min(originX + Math.max(0, contentWidth - width), place));
        }
        anchors.fill: parent
        orientation: ListView.Horizontal
        boundsBehavior: Flickable.StopAtBounds
        interactive: false // the finger may mean a player
        clip: true
        model: strip.roster
        delegate: PlayerPreviewItem {
            width: list.tileWidth
            height: list.height
            roster: strip.roster
            isPointedAt: index === area.pointedAt

            Accessible.onPressAction: {
                area.finger.PointerDown(strip.roster, index, Qt.point(0, 0), false);
                area.finger.PointerUp(Qt.point(0, 0));
            }
        }
    }
    TouchArea {
        id: area

        readonly property PlayerPreviewScrollItem finger: strip.menu.finger
        readonly property bool scrolls: finger.state === PlayerPreviewScrollItem.DragState.Scrolling
        readonly property int pointedAt: containsMouse ? list.indexAt(mouseX + list.contentX, mouseY) : -1
        property real grip // of the finger on the tiles
        property bool isLate // the finger wanted to stop them, and taps on no one

        anchors.fill: parent
        acceptedButtons: Qt.LeftButton | Qt.RightButton
        hoverEnabled: true
        onPressed: mouse => {
            const place = Qt.point(mouse.x, mouse.y);
            grip = list.contentX + mouse.x;
            isLate = Stops(list);
            if (list.flicking)
                finger.PointerDownOnMovingStrip(place);
            else
                finger.PointerDown(strip.roster, list.indexAt(grip, mouse.y), place, mouse.button === Qt.RightButton);
            list.cancelFlick();
        }
        onPositionChanged: mouse => {
            if (!pressed)
                return;
            finger.Drag(Qt.point(mouse.x, mouse.y));
            if (scrolls)
                list.scrollTo(grip - mouse.x);
        }
        onReleased: mouse => {
            if (scrolls && Math.abs(finger.scrollSpeed) > 100) // a resting finger sets nothing moving
                list.flick(finger.scrollSpeed, 0);
            isLate ? finger.Cancel() : finger.PointerUp(Qt.point(mouse.x, mouse.y));
        }
        onCanceled: finger.Cancel()
        onWheel: wheel => {
            const direction = list.effectiveLayoutDirection === Qt.RightToLeft ? 1 : -1;
            list.scrollTo(list.contentX + direction * wheel.angleDelta.y - wheel.angleDelta.x);
        }
    }
}

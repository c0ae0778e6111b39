import QtQuick
import Veldrin

// A team's players side by side: a swipe scrolls them, and each can be pulled out onto the field.
ListView {
    id: strip

    required property TeamRosterMenu menu
    required property TeamRoster roster
    required property real room
    readonly property real tileWidth: 67 // half of one more shows that there are others

    width: Math.min(room, count * tileWidth)
    height: 96
    orientation: ListView.Horizontal
    boundsBehavior: Flickable.StopAtBounds
    clip: true
    model: roster
    delegate: PlayerPreviewItem {
        width: strip.tileWidth
        height: strip.height
        menu: strip.menu
        roster: strip.roster
    }
    onVisibleChanged: if (visible) positionViewAtBeginning()

    WheelHandler {
        orientation: Qt.Vertical
        onWheel: event => {
            const way = (strip.effectiveLayoutDirection === Qt.RightToLeft ? 1 : -1) * event.angleDelta.y;
            const range = Math.max(0, strip.contentWidth - strip.width);
            strip.contentX = Math.max(strip.originX, Math.min(strip.originX + range, strip.contentX + way));
        }
    }
}

import QtQuick
import Veldrin

// A part of a DraggableScrollItem that can be tapped, and that picks the item up when a finger stays on it.
HintArea {
    id: area

    required property DraggableScrollItem item
    property bool isTap: false // nothing but a tap, so far
    property point pressedAt

    signal tapped

    function place() {
        return mapToItem(item.scroll, mouseX, mouseY);
    }

    anchors.fill: parent
    hasLongPress: true
    preventStealing: item.isCarried
    onPressed: mouse => {
        isTap = true;
        pressedAt = Qt.point(mouse.x, mouse.y);
        hold.restart();
    }
    onPositionChanged: mouse => {
        if (item.isCarried) {
            item.scroll.carryTo(place());
        } else if (pressed && Math.abs(mouse.x - pressedAt.x) > Qt.styleHints.startDragDistance) {
            isTap = false;
            hold.stop();
        }
    }
    onReleased: {
        hold.stop();
        if (item.isCarried)
            item.scroll.drop();
    }
    onCanceled: {
        hold.stop();
        if (item.isCarried)
            item.scroll.cancel();
    }
    onClicked: if (isTap) tapped()

    Timer {
        id: hold

        interval: 1000
        onTriggered: {
            area.isTap = false;
            area.item.scroll.pickUp(area.item.index, area.place());
        }
    }
}

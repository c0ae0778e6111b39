import QtQuick
import Veldrin

// Stands around the control that has the keys, whichever that is, for those who use no pointer.
Rectangle {
    id: ring

    readonly property Item control: KeyStops.marked
    property real gap: 4

    /// Lists and other parts of a dialog show what the Tab key comes to, and cut off what leaves them.
    function showControl() {
        gap = 4;
        for (let part = control?.parent; part; part = part.parent) {
            if (part instanceof Flickable) {
                const place = control.mapToItem(part.contentItem, 0, 0);
                const end = control.mapToItem(part.contentItem, control.width, control.height);
                part.contentX = Math.max(end.x - part.width, Math.min(place.x, part.contentX));
                part.contentY = Math.max(end.y - part.height, Math.min(place.y, part.contentY));
            }
            const place = control.mapToItem(part, -gap, -gap);
            const end = control.mapToItem(part, control.width + gap, control.height + gap);
            if (part.clip && (place.x < 0 || place.y < 0 || end.x > part.width || end.y > part.height))
                gap = 0;
        }
    }
    onControlChanged: Qt.callLater(showControl)

    parent: control
    anchors.fill: parent
    anchors.margins: -gap
    z: 1
    radius: (control?.radius ?? Theme.radius) + gap
    color: "transparent"
    border.color: Theme.accentInk
    border.width: 2

    Rectangle { // seen on the field's colors, too
        anchors.fill: parent
        anchors.margins: 2
        radius: parent.radius - 2
        color: "transparent"
        border.color: Theme.surface
        border.width: 1
    }
}

import QtQuick
import Veldrin
import Veldrin.Engine

// The small map over the 3D view. One drags it anywhere, and pulls it larger or smaller at its corners.
Panel {
    id: panel

    required property ThreeDUI overlay

    x: overlay.overview.x
    y: overlay.overview.y
    width: overlay.overview.width
    height: overlay.overview.height
    radius: 4

    property bool isHeld: false

    Behavior on x { // it makes way for a tool
        enabled: !panel.isHeld
        NumberAnimation { duration: Theme.motion; easing.type: Easing.OutCubic }
    }

    component Grip: TouchArea {
        id: grip

        property point start

        signal pulled(point way)

        hoverEnabled: true
        preventStealing: true
        onPressed: mouse => {
            start = mapToItem(panel.parent, mouse.x, mouse.y);
            panel.isHeld = true;
            panel.overlay.BeginMove();
        }
        onReleased: panel.isHeld = false
        onCanceled: panel.isHeld = false
        onPositionChanged: mouse => {
            if (!pressed)
                return;
            const now = mapToItem(panel.parent, mouse.x, mouse.y);
            pulled(Qt.point(now.x - start.x, now.y - start.y));
        }
    }

    SceneView {
        anchors.fill: parent
        anchors.margins: panel.overlay.frameWidth
        camera: "Overview Camera"
    }
    Grip {
        id: whole

        objectName: "Overview"
        anchors.fill: parent
        cursorShape: pressed ? Qt.ClosedHandCursor : Qt.OpenHandCursor
        onPulled: way => panel.overlay.Drag(way)
    }
    Repeater {
        model: 4 // as RectResizer has them

        Grip {
            id: corner

            required property int index
            readonly property bool isLeft: index === 0 || index === 3
            readonly property bool isTop: index < 2

            objectName: "Overview Corner " + (index + 1)
            x: (isLeft ? 0 : panel.width) - width / 2
            y: (isTop ? 0 : panel.height) - height / 2
            width: Theme.touchSize
            height: Theme.touchSize
            cursorShape: isLeft === isTop ? Qt.SizeFDiagCursor : Qt.SizeBDiagCursor
            onPulled: way => panel.overlay.Resize(way, index)

            // Sturdy corners of the frame.
            readonly property color color: containsMouse || pressed ? Theme.accent : Theme.surface

            Rectangle {
                x: corner.isLeft ? parent.width / 2 : parent.width / 2 - width
                y: corner.isTop ? parent.height / 2 : parent.height / 2 - height
                width: 18
                height: 7
                radius: 2
                color: corner.color
            }
            Rectangle {
                x: corner.isLeft ? parent.width / 2 : parent.width / 2 - width
                y: corner.isTop ? parent.height / 2 : parent.height / 2 - height
                width: 7
                height: 18
                radius: 2
                color: corner.color
            }
        }
    }
    Rectangle { // beside the map, not over a corner of the field
        x: panel.x > width ? 2 - width : panel.width - 2
        y: 24
        width: 40
        height: 40
        radius: Theme.radius
        color: Theme.surface

        IconButton {
            objectName: "Close Overview Button"
            anchors.fill: parent
            size: 16
            icon: "close"
            name: QuendaText.Own.closeMap
            onClicked: panel.overlay.CloseCameraOverview()
        }
    }
}

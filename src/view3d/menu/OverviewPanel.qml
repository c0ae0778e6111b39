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

    component Grip: MouseArea {
        id: grip

        property point start

        signal pulled(point way)

        hoverEnabled: true
        preventStealing: true
        onPressed: mouse => {
            start = mapToItem(panel.parent, mouse.x, mouse.y);
            panel.overlay.BeginMove();
        }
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

            Item { // two strokes along the edges of the map
                x: corner.isLeft ? parent.width / 2 + 8 : parent.width / 2 - 8 - width
                y: corner.isTop ? parent.height / 2 + 8 : parent.height / 2 - 8 - height
                width: 10
                height: 10
                visible: corner.index !== 1 // the cross is there
                opacity: corner.containsMouse || corner.pressed ? 1 : 0.6

                Rectangle {
                    anchors.top: corner.isTop ? parent.top : undefined
                    anchors.bottom: corner.isTop ? undefined : parent.bottom
                    width: parent.width
                    height: 2
                }
                Rectangle {
                    x: corner.isLeft ? 0 : parent.width - width
                    width: 2
                    height: parent.height
                }
            }
        }
    }
    IconButton {
        objectName: "Close Overview Button"
        x: parent.width - width
        width: 40
        height: 40
        icon: "close"
        name: QuendaText.Own.closeMap
        color: "white"
        onClicked: panel.overlay.CloseCameraOverview()
    }
}

import QtQuick
import Veldrin

// Floats over the first corner of the polygon that is being drawn, and closes it.
Item {
    id: place

    required property UIMaster ui

    x: ui.finishPolyPlace.x - width / 2
    y: ui.finishPolyPlace.y - height / 2
    width: Theme.touchSize
    height: Theme.touchSize
    visible: ui.finishPolyShown

    Rectangle {
        anchors.fill: parent
        anchors.margins: 4
        radius: width / 2
        color: Theme.accent
        border.color: Theme.onAccent
        border.width: 2
        opacity: place.ui.floatingPolyFinishButton.isInteractable ? 1 : 0.5

        Icon {
            anchors.centerIn: parent
            name: "check"
            size: 20
            color: Theme.onAccent
        }
    }
    PressArea {
        objectName: "Floating Poly Finish Button"
        anchors.fill: parent
        button: place.ui.floatingPolyFinishButton
        name: QuendaText.Own.finishPolygon
    }
}

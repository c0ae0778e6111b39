import QtQuick
import Veldrin

// What stands around the 3D view.
Item {
    id: screen

    required property UIMaster ui
    required property Item mainBar // whose place its own bar takes
    readonly property ThreeDUI overlay: ui.threeDUI

    Menu3DBar {
        anchors.horizontalCenter: parent.horizontalCenter
        y: screen.mainBar.y
        width: screen.mainBar.largestWidth
        height: screen.mainBar.height
        menu: screen.ui.menu3DController
        mainButtons: screen.ui.mainButtons
    }
    Panel {
        x: 8
        y: 8
        width: eye.width + 8
        height: eye.height + 8
        visible: screen.overlay.hasEyeCamera

        BarButton {
            id: eye

            objectName: "Eye Camera"
            x: 4
            y: 4
            button: screen.overlay.eyeCamera
            icon: "eye"
            inRow: true
            text: QuendaText.Own.playerView
        }
    }
    Panel { // where the map opens at first
        x: parent.width - width - 8
        y: 8
        width: map.width + 8
        height: map.height + 8
        visible: !screen.overlay.isOverviewEnabled

        BarButton {
            id: map

            objectName: "Open Over View Button"
            x: 4
            y: 4
            button: screen.overlay.openOverViewButton
            icon: "map"
            inRow: true
            text: QuendaText.Own.map
        }
    }
    Loader {
        active: screen.overlay.isOverviewEnabled
        sourceComponent: OverviewPanel {
            overlay: screen.overlay
        }
    }
}

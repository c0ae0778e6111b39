import QtQuick
import Veldrin

// What stands around the 3D view.
Item {
    id: screen

    required property UIMaster ui
    required property Item mainBar // whose place its own bar takes

    Menu3DBar {
        anchors.horizontalCenter: parent.horizontalCenter
        y: screen.mainBar.y
        width: screen.mainBar.largestWidth
        height: screen.mainBar.height
        menu: screen.ui.menu3DController
        mainButtons: screen.ui.mainButtons
    }
    Panel {
        anchors.right: parent.right
        anchors.top: parent.top
        anchors.margins: 8
        width: eye.width + 8
        height: eye.height + 8
        visible: screen.ui.threeDUI.hasEyeCamera

        BarButton {
            id: eye

            objectName: "Eye Camera"
            x: 4
            y: 4
            button: screen.ui.threeDUI.eyeCamera
            icon: "eye"
            inRow: true
            text: QuendaText.Own.playerView
        }
    }
}

import QtQuick
import Veldrin

// What stands around the board.
Item {
    id: screen

    required property UIMaster ui

    LayoutMirroring.enabled: QuendaText.isRightToLeft
    LayoutMirroring.childrenInherit: true

    MainBar {
        id: bar

        anchors.horizontalCenter: parent.horizontalCenter
        anchors.bottom: parent.bottom
        anchors.bottomMargin: 8
        visible: screen.ui.mainButtons.isShown
        buttons: screen.ui.mainButtons
        menuButtons: screen.ui.menuButtons
        tools: screen.ui.toolsMenu
        roster: screen.ui.rosterMenu
    }
    Loader {
        anchors.fill: parent
        active: screen.ui.mainButtons.isSideMenuActive || status === Loader.Ready
        sourceComponent: Item {
            SidePanel {
                y: (parent.height - height) / 2
                visible: x < parent.width
                buttons: screen.ui.mainButtons
            }
        }
    }
    Loader {
        readonly property bool isWanted: !screen.ui.mainButtons.isShown // in the 3D view

        anchors.fill: parent
        visible: isWanted
        onIsWantedChanged: if (status === Loader.Null) setSource("View3DScreen.qml", {ui: screen.ui, mainBar: bar})
    }
}

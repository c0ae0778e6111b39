import QtQuick
import Veldrin

// What stands around the board.
Item {
    id: screen

    required property UIMaster ui

    LayoutMirroring.enabled: QuendaText.isRightToLeft
    LayoutMirroring.childrenInherit: true

    MainBar {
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
}

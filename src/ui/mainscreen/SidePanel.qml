import QtQuick
import Veldrin

// The main bar's buttons at the right edge of the screen, behind a handle.
Panel {
    id: panel

    required property MainButtons buttons
    readonly property SideMenu menu: buttons.sideMenu

    x: parent.width - menu.position
    width: 212 // more than shows: the right corners stay outside
    height: 5 * 48 + 8

    Behavior on x {
        SmoothedAnimation { velocity: panel.menu.movementSpeed }
    }

    IconButton {
        objectName: "Side Menu Handle"
        width: 45
        height: parent.height
        icon: panel.menu.isShowing ? "chevron-right" : "chevron-left"
        name: QuendaText.Own.sideMenu
        onClicked: panel.menu.HandleClicked()
    }
    MainBarButtons {
        id: tabs

        x: 48
        y: 4
        stacked: true
        buttons: panel.buttons
    }
    IconButton {
        objectName: "Expand Button"
        x: tabs.x
        y: tabs.y + tabs.height
        width: tabs.width
        height: 48
        icon: "chevron-down"
        name: QuendaText.Own.backToBar
        onClicked: panel.buttons.ToggleSideMenu()
    }
}

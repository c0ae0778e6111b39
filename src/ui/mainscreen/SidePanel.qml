import QtQuick
import Veldrin

// The main bar's buttons at the right edge of the screen, behind a handle.
Panel {
    id: panel

    required property MainButtons buttons
    readonly property SideMenu menu: buttons.sideMenu
    readonly property real handle: 45

    x: parent.width - (menu.isDisabled ? -16 : menu.isShowing ? width - Theme.panelRadius : handle)
    width: tabs.x + tabs.width + 4 + Theme.panelRadius // the right corners stay outside
    height: tabs.height + 48 + 8

    Behavior on x {
        SmoothedAnimation { velocity: 500 }
    }

    IconButton {
        objectName: "Side Menu Handle"
        width: panel.handle
        height: parent.height
        icon: panel.menu.isShowing ? "chevron-right" : "chevron-left"
        name: QuendaText.Own.sideMenu
        onClicked: panel.menu.HandleClicked()
    }
    MainBarButtons {
        id: tabs

        x: panel.handle + 3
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

import QtQuick
import Veldrin

// The main bar's buttons at the right edge of the screen, behind a handle.
Item {
    id: panel

    required property MainButtons buttons
    readonly property SideMenu menu: buttons.sideMenu
    property real inSight: menu.isDisabled ? -16 : menu.isShowing ? width : handle.width

    x: parent.width - inSight
    width: handle.width + tabs.width + 4
    height: tabs.height + 8

    Behavior on inSight {
        SmoothedAnimation { velocity: 500 }
    }

    Panel {
        id: ground

        y: handle.y
        width: handle.width + radius // the right corners stay below the rest
        height: handle.height
    }
    Panel {
        x: handle.width
        width: parent.width - x + radius // and here outside
        height: parent.height
        visible: panel.x + x < panel.parent.width
    }
    Rectangle {
        y: handle.y
        width: ground.width
        height: ground.height
        radius: ground.radius
        color: ground.color // without the shadow of the rest
    }
    MainBarButtons {
        id: tabs

        x: handle.width + 2
        y: 4
        stacked: true
        buttons: panel.buttons
    }
    IconButton {
        id: handle

        objectName: "Side Menu Handle"
        y: (parent.height - height) / 2
        height: 96
        icon: panel.menu.isShowing ? "chevron-right" : "chevron-left"
        name: QuendaText.Own.sideMenu
        color: Theme.text
        onClicked: panel.menu.HandleClicked()
    }
}

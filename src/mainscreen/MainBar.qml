import QtQuick
import Veldrin

// The bar below the field: the four tabs with the teams' fast modes, and beside them what the tab on show holds. While
// the tabs are in the side menu, it is as wide as that needs.
Panel {
    id: bar

    required property MainButtons buttons
    required property MenuButtons menuButtons
    required property ToolsMenu tools
    required property TeamRosterMenu roster

    readonly property real largestWidth: Math.min(1138, parent.width - 16)
    readonly property real room: largestWidth - 4 - (tabs.visible ? tabs.width + 17 : 0) // beside the tabs

    width: buttons.isSideMenuActive ? content.width + 4 : largestWidth
    height: 100

    Row {
        id: content

        anchors.left: parent.left
        anchors.leftMargin: 2
        anchors.verticalCenter: parent.verticalCenter

        MainBarButtons {
            id: tabs

            visible: !bar.buttons.isSideMenuActive
            buttons: bar.buttons
        }
        BarGap {
            visible: !bar.buttons.isSideMenuActive
        }
        MenuTab {
            buttons: bar.menuButtons
            room: bar.room
            visible: bar.buttons.activeButton === MainButtons.ActiveButton.menu
        }
        Loader {
            visible: bar.buttons.activeButton === MainButtons.ActiveButton.tools
            active: visible || status === Loader.Ready
            sourceComponent: ToolsTab {
                tools: bar.tools
                room: bar.room
            }
        }
        Loader {
            visible: bar.buttons.activeButton === MainButtons.ActiveButton.homeTeam
                     || bar.buttons.activeButton === MainButtons.ActiveButton.awayTeam
            active: visible || status === Loader.Ready
            sourceComponent: TeamTab {
                menu: bar.roster
                buttons: bar.buttons
                room: bar.room
            }
        }
    }
}

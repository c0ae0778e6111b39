import QtQuick
import Veldrin

// The bar below the field: the four tabs with the teams' fast modes, and beside them what the tab on show holds.
Panel {
    id: bar

    required property MainButtons buttons
    required property MenuButtons menuButtons
    required property EditTabController editTab

    height: 100

    Row {
        x: 4
        anchors.verticalCenter: parent.verticalCenter

        MainBarButtons {
            visible: !bar.buttons.isSideMenuActive
            buttons: bar.buttons
        }
        Item {
            visible: !bar.buttons.isSideMenuActive
            width: 17
            height: 72
            anchors.verticalCenter: parent.verticalCenter

            Separator {
                anchors.centerIn: parent
                height: parent.height
            }
        }
        Item {
            width: childrenRect.width
            height: 96

            MenuTab {
                buttons: bar.menuButtons
                visible: bar.buttons.activeButton === 0
            }
            Loader {
                visible: bar.buttons.activeButton === 1
                active: bar.buttons.activeButton === 1 || status === Loader.Ready
                sourceComponent: EditTab {
                    tab: bar.editTab
                }
            }
            TeamTab {
                visible: bar.buttons.activeButton === 2 || bar.buttons.activeButton === 3
                width: 480
            }
        }
    }
}

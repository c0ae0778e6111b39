import QtQuick
import Veldrin

// The buttons of the tabs, and beside those of the teams their fast modes: in two rows on the bar, one below the other
// in the side menu.
Item {
    id: tabs

    required property MainButtons buttons
    property bool stacked: false

    readonly property int row: 48
    readonly property int column: 100

    width: (stacked ? 1 : 2) * column + Theme.touchSize
    height: (stacked ? 4 : 2) * row

    component TabButton: BarButton {
        width: tabs.column
        height: tabs.row
        inRow: true
    }

    TabButton {
        objectName: "Menu Button"
        button: tabs.buttons.menuButton
        icon: "menu"
        text: QuendaText.MENU_LABEL
    }
    TabButton {
        objectName: "Tools Button"
        y: tabs.row
        button: tabs.buttons.toolsButton
        icon: "pencil"
        text: QuendaText.TOOLS_LABEL
    }
    TabButton {
        id: home

        objectName: "Home Team Button"
        x: tabs.stacked ? 0 : tabs.column
        y: tabs.stacked ? 2 * tabs.row : 0
        button: tabs.buttons.homeTeamButton
        icon: "shirt"
        picture: tabs.buttons.homeTeamLogo
        text: QuendaText.Own.homeTeam
    }
    TabButton {
        id: away

        objectName: "Away Team Button"
        x: home.x
        y: home.y + tabs.row
        button: tabs.buttons.awayTeamButton
        icon: "shirt"
        picture: tabs.buttons.awayTeamLogo
        text: QuendaText.Own.awayTeam
    }
    BarButton {
        objectName: "Home Team Fast Mode Toggle"
        x: home.x + tabs.column
        y: home.y
        height: tabs.row
        button: tabs.buttons.homeTeamFastModeToggle
        icon: "fast"
        name: QuendaText.Own.homeTeamFastMode
    }
    BarButton {
        objectName: "Away Team Fast Mode Toggle"
        x: away.x + tabs.column
        y: away.y
        height: tabs.row
        button: tabs.buttons.awayTeamFastModeToggle
        icon: "fast"
        name: QuendaText.Own.awayTeamFastMode
    }
}

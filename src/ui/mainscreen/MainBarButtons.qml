import QtQuick
import Veldrin

// The buttons of the tabs, and beside those of the teams their fast modes: in two rows on the bar, one below the other
// in the side menu.
Item {
    id: tabs

    required property MainButtons buttons
    property bool stacked: false

    // Wide enough for the words of every language.
    readonly property real projectColumn: Math.max(96, menu.implicitWidth, tools.implicitWidth)
    readonly property real teamColumn: Math.max(96, home.implicitWidth, away.implicitWidth)
    readonly property real column: Math.max(projectColumn, teamColumn)
    readonly property int row: 48

    width: (stacked ? column : projectColumn + teamColumn) + Theme.touchSize
    height: (stacked ? 4 : 2) * row

    component TabButton: BarButton {
        height: tabs.row
        inRow: true
    }

    TabButton {
        id: menu

        objectName: "Menu Button"
        width: tabs.stacked ? tabs.column : tabs.projectColumn
        button: tabs.buttons.menuButton
        icon: "menu"
        text: QuendaText.MENU_LABEL
    }
    TabButton {
        id: tools

        objectName: "Tools Button"
        width: menu.width
        y: tabs.row
        button: tabs.buttons.toolsButton
        icon: "pencil"
        text: QuendaText.TOOLS_LABEL
    }
    TabButton {
        id: home

        objectName: "Home Team Button"
        x: tabs.stacked ? 0 : tabs.projectColumn
        y: tabs.stacked ? 2 * tabs.row : 0
        width: tabs.stacked ? tabs.column : tabs.teamColumn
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
        width: home.width
        button: tabs.buttons.awayTeamButton
        icon: "shirt"
        picture: tabs.buttons.awayTeamLogo
        text: QuendaText.Own.awayTeam
    }
    BarButton {
        objectName: "Home Team Fast Mode Toggle"
        x: home.x + home.width
        y: home.y
        height: tabs.row
        button: tabs.buttons.homeTeamFastModeToggle
        icon: "fast"
        name: QuendaText.Own.homeTeamFastMode
    }
    BarButton {
        objectName: "Away Team Fast Mode Toggle"
        x: away.x + away.width
        y: away.y
        height: tabs.row
        button: tabs.buttons.awayTeamFastModeToggle
        icon: "fast"
        name: QuendaText.Own.awayTeamFastMode
    }
}

import QtQuick
import Veldrin

// The buttons of the tabs, and beside those of the teams their fast modes and, on the bar, their formations: in two rows
// there, one below the other in the side menu, with the way back to the bar.
Grid {
    id: tabs

    required property MainButtons buttons
    property bool stacked: false

    // Wide enough for the words of every language.
    readonly property real teamWidth: Math.max(96, home.implicitWidth, away.implicitWidth,
                                               stacked ? expand.implicitWidth - Theme.touchSize : 0)
    readonly property real projectWidth: stacked ? teamWidth + Theme.touchSize
                                                 : Math.max(96, menu.implicitWidth, tools.implicitWidth)

    columns: stacked ? 1 : 2

    component TabButton: BarButton {
        height: 48
        inRow: true
        quiet: !Theme.isOwn
        colors: Theme.mainButtons
    }
    component QuickFormationToggle: BarButton {
        height: 48
        icon: "formation"
        colors: Theme.teamButtons
        visible: !tabs.stacked
    }
    component FastModeToggle: BarButton {
        height: 48
        icon: "fast"
        colors: Theme.teamButtons
    }

    Column {
        TabButton {
            id: menu

            objectName: "Menu Button"
            width: tabs.projectWidth
            button: tabs.buttons.menuButton
            icon: "menu"
            text: QuendaText.MENU_LABEL
        }
        TabButton {
            id: tools

            objectName: "Tools Button"
            width: tabs.projectWidth
            button: tabs.buttons.toolsButton
            icon: "pencil"
            text: QuendaText.TOOLS_LABEL
        }
    }
    Grid {
        columns: tabs.stacked ? 2 : 3

        TabButton {
            id: home

            objectName: "Home Team Button"
            width: tabs.teamWidth
            button: tabs.buttons.homeTeamButton
            icon: "shirt"
            picture: tabs.buttons.homeTeamLogo
            text: QuendaText.Own.homeTeam
        }
        QuickFormationToggle {
            objectName: "Home Team Quick Formation Toggle"
            button: tabs.buttons.homeTeamQuickFormationToggle
            name: QuendaText.Own.homeTeamQuickFormation
        }
        FastModeToggle {
            objectName: "Home Team Fast Mode Toggle"
            button: tabs.buttons.homeTeamFastModeToggle
            name: QuendaText.Own.homeTeamFastMode
        }
        TabButton {
            id: away

            objectName: "Away Team Button"
            width: tabs.teamWidth
            button: tabs.buttons.awayTeamButton
            icon: "shirt"
            picture: tabs.buttons.awayTeamLogo
            text: QuendaText.Own.awayTeam
        }
        QuickFormationToggle {
            objectName: "Away Team Quick Formation Toggle"
            button: tabs.buttons.awayTeamQuickFormationToggle
            name: QuendaText.Own.awayTeamQuickFormation
        }
        FastModeToggle {
            objectName: "Away Team Fast Mode Toggle"
            button: tabs.buttons.awayTeamFastModeToggle
            name: QuendaText.Own.awayTeamFastMode
        }
    }
    TabButton {
        id: expand

        objectName: "Expand Button"
        visible: tabs.stacked
        width: tabs.projectWidth
        button: tabs.buttons.expandButton
        icon: "chevron-down"
        text: QuendaText.Own.backToBar
    }
}

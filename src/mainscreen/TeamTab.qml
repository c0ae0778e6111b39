import QtQuick
import Veldrin

// The squad of the home or of the away team, and the ways to its list and to the team settings.
Row {
    id: tab

    required property TeamRosterMenu menu
    required property MainButtons buttons
    required property real room // for all of it

    readonly property bool isHome: buttons.activeButton === MainButtons.ActiveButton.homeTeam

    component Strip: PlayerStrip {
        menu: tab.menu
        room: tab.room - gap.width - actions.width
    }

    Strip {
        visible: tab.isHome
        roster: tab.menu.home
    }
    Strip {
        visible: !tab.isHome
        roster: tab.menu.away
    }
    BarGap {
        id: gap
    }
    Column {
        id: actions

        anchors.verticalCenter: parent.verticalCenter

        BarButton {
            objectName: "Roster Button"
            height: 48
            button: tab.menu.rosterButton
            icon: "squad"
            name: QuendaText.TEAM_SQUAD_LABEL
        }
        BarButton {
            objectName: "Team Settings Button"
            height: 48
            button: tab.menu.teamSettingsButton
            icon: "settings"
            name: QuendaText.TEAM_SETTINGS_LABEL
        }
    }
}

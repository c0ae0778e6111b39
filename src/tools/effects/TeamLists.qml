import QtQuick
import Veldrin

// Both teams side by side, to choose players from.
Row {
    id: look

    required property PlayerPicker picker
    property bool ticking: true
    property real listWidth: 248
    property int fewestRows: 3
    readonly property int rows: Math.max(picker.team1PlayersScroll.count, picker.team2PlayersScroll.count, fewestRows)
    // As high as the longer one needs, and all of eleven players at once. Half a row shows that there are more.
    readonly property real listHeight: Theme.touchSize * (rows > 11 ? 10.5 : rows)

    spacing: 16

    PlayerList {
        width: look.listWidth
        list: look.picker.team1PlayersScroll
        caption: look.picker.team1Label
        ticking: look.ticking
        allName: look.ticking ? "Team1 All Toggle" : ""
        emptyText: QuendaText.Own.nobodyOnField
        listHeight: look.listHeight
    }
    PlayerList {
        width: look.listWidth
        list: look.picker.team2PlayersScroll
        caption: look.picker.team2Label
        ticking: look.ticking
        allName: look.ticking ? "Team2 All Toggle" : ""
        emptyText: QuendaText.Own.nobodyOnField
        listHeight: look.listHeight
    }
}

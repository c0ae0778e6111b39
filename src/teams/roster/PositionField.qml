import QtQuick
import Veldrin

// Where a player plays.
DropDown {
    required property RosterScrollItem player

    displayText: player.position < 0 ? "–" : model[player.position] ?? ""
    currentIndex: player.position
    onActivated: index => player.position = index

    Accessible.name: QuendaText.POSITION_LABEL
}

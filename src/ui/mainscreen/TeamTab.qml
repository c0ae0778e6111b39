import QtQuick
import Veldrin

// Says how players come onto the field, as long as no one shows them here.
Row {
    id: tab

    required property MainButtons buttons
    readonly property bool isHome: buttons.activeButton === MainButtons.ActiveButton.homeTeam
    readonly property bool isFast: (isHome ? buttons.homeTeamFastModeToggle : buttons.awayTeamFastModeToggle).isActive

    leftPadding: 8
    rightPadding: 8
    spacing: 12

    Icon {
        anchors.verticalCenter: parent.verticalCenter
        name: "fast"
        color: tab.isFast ? Theme.text : Theme.mute
    }
    ThemedText {
        anchors.verticalCenter: parent.verticalCenter
        width: 440
        height: 96
        verticalAlignment: Text.AlignVCenter
        text: !tab.isFast ? QuendaText.Own.fastModeHint
              : tab.isHome ? QuendaText.Own.homeTeamFastMode : QuendaText.Own.awayTeamFastMode
        wrapMode: Text.WordWrap
    }
}

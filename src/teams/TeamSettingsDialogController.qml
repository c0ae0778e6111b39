import QtQuick
import Veldrin

DialogFrame {
    id: look

    required property TeamSettingsDialogController dialog

    controller: dialog
    isWrittenIn: !dialog.home.openList && !dialog.away.openList // which Escape closes first
    title: dialog.isSettingGKApp ? QuendaText.Own.goalkeepers : QuendaText.TEAM_SETTINGS_LABEL
    helpTopic: dialog.isSettingGKApp ? QuickHelpController.TEAM_SETTINGS_APP : QuickHelpController.TEAM_SETTINGS
    contentWidth: 880

    component Choices: Loader {
        id: choices

        required property TeamSidePanel panel

        parent: look
        anchors.fill: parent
        active: panel.side.openList !== TeamSettingsSide.NoList
        sourceComponent: Component {
            TokenChoices {
                side: choices.panel.side
                place: choices.panel
            }
        }
    }
    component SizeSlider: Row {
        property string text
        property alias value: slider.value
        property alias name: slider.objectName
        property alias labelWidth: label.width
        property real track

        signal moved(real value)

        spacing: 12

        ThemedText {
            id: label

            height: Theme.touchSize
            verticalAlignment: Text.AlignVCenter
            text: parent.text
        }
        ValueSlider {
            id: slider

            width: parent.track
            onMoved: parent.moved(value)

            Accessible.name: label.text
        }
    }

    Row {
        spacing: 32

        TeamSidePanel {
            id: home

            width: 424
            side: look.dialog.home
            isSettingGKApp: look.dialog.isSettingGKApp
            onLoadClicked: look.dialog.LoadTeamButtonClicked(true)
            onSaveClicked: look.dialog.SaveTeamButtonClicked(true)
        }
        TeamSidePanel {
            id: away

            width: 424
            side: look.dialog.away
            isSettingGKApp: look.dialog.isSettingGKApp
            onLoadClicked: look.dialog.LoadTeamButtonClicked(false)
            onSaveClicked: look.dialog.SaveTeamButtonClicked(false)
        }
    }
    Item {
        width: parent.width
        height: 16

        Separator {
            anchors.bottom: parent.bottom
            width: parent.width
        }
    }
    Item {
        width: parent.width
        height: 56

        Row {
            anchors.left: parent.left
            anchors.verticalCenter: parent.verticalCenter
            spacing: 12
            visible: look.dialog.hasGoalkeepers

            ToggleSwitch {
                objectName: "Diff Goalkeeper Toggle"
                toggle: look.dialog.diffGoalkeeperToggle
                name: QuendaText.Own.otherGoalkeeper
                enabled: !look.dialog.isSettingGKApp // it would take the way back along
                opacity: enabled ? 1 : 0.4
            }
            ThemedText {
                anchors.verticalCenter: parent.verticalCenter
                text: QuendaText.Own.otherGoalkeeper
            }
            PushButton {
                objectName: "GK Set Appearance Button"
                visible: look.dialog.diffGoalkeeperToggle.isActive
                text: look.dialog.isSettingGKApp ? QuendaText.BACK_LABEL : QuendaText.SELECT_LABEL
                onClicked: look.dialog.GKSelectAppearanceButtonClicked()
            }
        }
        Row {
            anchors.right: parent.right
            anchors.verticalCenter: parent.verticalCenter
            spacing: 12
            enabled: !look.dialog.isSettingGKApp
            opacity: enabled ? 1 : 0.4

            ThemedText {
                anchors.verticalCenter: parent.verticalCenter
                text: QuendaText.Own.oneSize
            }
            ToggleSwitch {
                objectName: "Locked Scale Toggle"
                toggle: look.dialog.lockedScaleToggle
                name: QuendaText.Own.oneSize
            }
        }
    }
    Row {
        id: sizes

        readonly property real track: look.dialog.lockedScaleToggle.isActive ? 880 - players.labelWidth - 12
            : (880 - players.labelWidth - others.labelWidth - items.labelWidth - 3 * 12 - 2 * spacing) / 3

        spacing: 24
        enabled: !look.dialog.isSettingGKApp
        opacity: enabled ? 1 : 0.4

        SizeSlider {
            id: players

            name: "Scale Slider"
            track: sizes.track
            text: look.dialog.lockedScaleToggle.isActive ? QuendaText.PLAYER_ITEM_SIZE_LABEL
                                                         : QuendaText.PLAYERS_SIZE_LABEL + ": " + QuendaText.Own.homeTeam
            value: look.dialog.playerSize
            onMoved: value => look.dialog.playerSize = value
        }
        SizeSlider {
            id: others

            name: "Team 2 Slider"
            track: sizes.track
            visible: !look.dialog.lockedScaleToggle.isActive
            text: QuendaText.Own.awayTeam
            value: look.dialog.team2Size
            onMoved: value => look.dialog.team2Size = value
        }
        SizeSlider {
            id: items

            name: "Items Slider"
            track: sizes.track
            visible: !look.dialog.lockedScaleToggle.isActive
            text: QuendaText.ITEM_SIZE_LABEL
            value: look.dialog.itemSize
            onMoved: value => look.dialog.itemSize = value
        }
    }
    Choices {
        panel: home
    }
    Choices {
        panel: away
    }
}

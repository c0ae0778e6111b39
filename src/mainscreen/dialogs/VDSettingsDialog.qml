import QtQuick
import Veldrin

DialogFrame {
    id: look

    required property VDSettingsDialog dialog

    controller: dialog
    title: QuendaText.SETTINGS_LABEL
    contentWidth: 880

    // To another dialog. A tap anywhere on the line opens it.
    component LeadingRow: SettingRow {
        id: row

        property string buttonName

        signal clicked

        TouchArea {
            parent: row
            anchors.fill: parent
            z: -1
            onClicked: row.clicked()
        }
        IconButton {
            objectName: row.buttonName
            icon: QuendaText.isRightToLeft ? "chevron-left" : "chevron-right"
            name: row.text
            onClicked: row.clicked()
        }
    }
    component Heading: ThemedText {
        anchors.left: parent.left
        size: Theme.labelSize
        color: Theme.mute
    }

    Row {
        spacing: 40

        Column {
            width: (look.contentWidth - parent.spacing) / 2

            Heading {
                text: QuendaText.Own.program
            }
            SettingRow {
                text: QuendaText.LANGUAGE_LABEL

                ComboBoxField {
                    objectName: "Language Combobox"
                    list: look.dialog.languageCombobox
                }
            }
            SettingRow {
                text: QuendaText.DialogLabels.SETTINGS_THEME

                SegmentSwitch {
                    objectName: "Theme Toggle"
                    options: [QuendaText.Own.darkTheme, QuendaText.Own.lightTheme]
                    segmentWidth: 105
                    current: look.dialog.theme
                    onChosen: index => look.dialog.OnSetTheme(index === 0)
                }
            }
            ToggleRow {
                objectName: "Collapsed Toggle"
                text: QuendaText.Own.sideMenu
                toggle: look.dialog.collapsedToggle
            }
            ToggleRow {
                objectName: "Name Tag On Top Toggle"
                text: QuendaText.ShowInk.NAME_TAG_ON_TOP
                toggle: look.dialog.nameTagOnTopToggle
            }
            ToggleRow {
                objectName: "Remove Watermark Toggle"
                text: QuendaText.ShowInk.REMOVE_WATERMARK
                toggle: look.dialog.removeWaterMark
            }
            LeadingRow {
                buttonName: "Positions Button"
                text: QuendaText.DialogLabels.SETTINGS_POSITIONS_ABB
                onClicked: look.dialog.PositionsButtonClicked()
            }
            LeadingRow {
                buttonName: "Advanced Button"
                text: QuendaText.DialogLabels.SETTINGS_QUALITY_SETTINGS
                separated: false
                onClicked: look.dialog.AdvancedButton()
            }
        }
        Column {
            width: (look.contentWidth - parent.spacing) / 2

            Heading {
                text: QuendaText.ANIMATION_LABEL
            }
            ToggleRow {
                objectName: "Show Home Path Toggle"
                text: QuendaText.ShowInk.SHOW_HOME_TEAM_INK_TEXT
                toggle: look.dialog.showHomePathToggle
            }
            ToggleRow {
                objectName: "Show Away Path Toggle"
                text: QuendaText.ShowInk.SHOW_AWAY_TEAM_INK_TEXT
                toggle: look.dialog.showAwayPathToggle
            }
            ToggleRow {
                objectName: "Show Ball Path Toggle"
                text: QuendaText.ShowInk.SHOW_BALL_INK_TEXT
                toggle: look.dialog.showBallPathToggle
            }
            ToggleRow {
                objectName: "Show Ball Path Dashed Toggle"
                text: QuendaText.DialogLabels.SETTINGS_BALL_PATH_DASHED
                toggle: look.dialog.showBallPathDashed
            }
            ToggleRow {
                objectName: "Define Ball Possession Toggle"
                text: QuendaText.ShowInk.DEFINE_BALL_POSSESSION_LABEL
                toggle: look.dialog.defineBallPossessionToggle
            }
            SettingRow {
                text: QuendaText.DialogLabels.SETTINGS_ANIMATION_CURVE
                separated: false

                ComboBoxField {
                    objectName: "Speed Curve Combobox"
                    list: look.dialog.speedCurveCombobox
                }
            }
        }
    }
    ThemedText {
        anchors.left: parent.left
        topPadding: 12
        text: look.dialog.versionLabel
        size: Theme.labelSize
        color: Theme.mute
    }
}

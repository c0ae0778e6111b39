import QtQuick
import Veldrin

DialogFrame {
    id: look

    required property VDSettingsDialog dialog

    controller: dialog
    title: QuendaText.SETTINGS_LABEL

    SettingRow {
        text: QuendaText.LANGUAGE_LABEL

        ComboBoxField {
            objectName: "Language Combobox"
            list: look.dialog.languageCombobox
        }
    }
    SettingRow {
        text: QuendaText.DialogLabels.SETTINGS_POSITIONS_ABB

        PushButton {
            objectName: "Positions Button"
            text: QuendaText.EDIT_LABEL
            onClicked: look.dialog.PositionsButtonClicked()
        }
    }
    SettingRow {
        text: QuendaText.DialogLabels.SETTINGS_THEME

        SideSwitch {
            objectName: "Theme Toggle"
            toggle: look.dialog.themeToggle
            options: [QuendaText.Own.darkTheme, QuendaText.Own.lightTheme]
            segmentWidth: 105
        }
    }
    SettingRow {
        id: quality

        text: QuendaText.DialogLabels.SETTINGS_QUALITY_SETTINGS
        separated: false

        MouseArea {
            parent: quality
            anchors.fill: parent
            z: -1
            onClicked: look.dialog.AdvancedButton()
        }
        IconButton {
            objectName: "Advanced Button"
            icon: QuendaText.isRightToLeft ? "chevron-left" : "chevron-right"
            name: quality.text
            onClicked: look.dialog.AdvancedButton()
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

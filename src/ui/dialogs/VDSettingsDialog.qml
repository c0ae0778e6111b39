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
        separated: false

        SideSwitch {
            objectName: "Theme Toggle"
            toggle: look.dialog.themeToggle
            options: [QuendaText.Own.darkTheme, QuendaText.Own.lightTheme]
            segmentWidth: 105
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

import QtQuick
import Veldrin

DialogFrame {
    id: look

    required property VDSettingsDialog dialog

    controller: dialog
    title: QuendaText.SETTINGS_LABEL

    // To another dialog. A tap anywhere on the line opens it.
    component LeadingRow: SettingRow {
        id: row

        property string buttonName

        signal clicked

        MouseArea {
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

    SettingRow {
        text: QuendaText.LANGUAGE_LABEL

        ComboBoxField {
            objectName: "Language Combobox"
            list: look.dialog.languageCombobox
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
    ThemedText {
        anchors.left: parent.left
        topPadding: 12
        text: look.dialog.versionLabel
        size: Theme.labelSize
        color: Theme.mute
    }
}

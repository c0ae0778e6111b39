import QtQuick
import Veldrin

DialogFrame {
    id: look

    required property QualitySettingsDialog dialog

    controller: dialog
    title: QuendaText.DialogLabels.SETTINGS_QUALITY_SETTINGS
    helpTopic: QuickHelpController.ADV_SETTINGS
    sideButtons: [
        PushButton {
            objectName: "Reset Settings Button"
            text: QuendaText.Own.resetSettings
            onClicked: look.dialog.ResetSettingsButton()
        }
    ]

    TouchArea {
        objectName: "Hidden Debug Button"
        parent: look.titleItem
        anchors.centerIn: parent
        width: parent.width
        height: Theme.touchSize
        onClicked: look.dialog.HiddenDebugButton()
    }
    SettingRow {
        text: QuendaText.DialogLabels.SETTINGS_RESOLUTION

        ComboBoxField {
            objectName: "Res Combo"
            list: look.dialog.resCombo
        }
    }
    SettingRow {
        text: QuendaText.DialogLabels.SETTINGS_ANTIALIASING

        ComboBoxField {
            objectName: "Antialis Combo"
            list: look.dialog.antialisCombo
        }
    }
    SettingRow {
        text: QuendaText.DialogLabels.SETTINGS_MAX_FPS

        NumberField {
            objectName: "Target FPS Input"
            text: look.dialog.targetFPS
            onTextEdited: look.dialog.targetFPS = text
        }
    }
    ToggleRow {
        objectName: "Shadow Toggle"
        text: QuendaText.DialogLabels.SETTINGS_SHADOW
        toggle: look.dialog.shadowToggle
        separated: look.dialog.hasInkTouch
    }
    ToggleRow {
        objectName: "Disable Ink Touch Toggle"
        visible: look.dialog.hasInkTouch
        text: QuendaText.Own.exactTouch
        toggle: look.dialog.disableInkTouchToggle
        separated: false
    }
}

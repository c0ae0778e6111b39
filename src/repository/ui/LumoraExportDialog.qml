import QtQuick
import Veldrin

DialogFrame {
    id: look

    required property LumoraExportDialog dialog

    controller: dialog
    title: dialog.title
    closable: true
    okText: ""
    cancelText: ""
    buttons: PushButton {
        objectName: "Share Button"
        primary: true
        icon: "export"
        text: QuendaText.Repositories.ACTION_PUBLISH
        onClicked: look.dialog.OnSharePressed()
    }

    SettingRow {
        text: QuendaText.Own.publishOn

        ComboBoxField {
            objectName: "Profiles Combobox"
            list: look.dialog.profilesCombobox
        }
    }
    LeadRow {
        objectName: "Login Button"
        icon: "person"
        text: look.dialog.isLoggedIn ? QuendaText.LOGOUT_LABEL : QuendaText.LOGIN_LABEL
        note: look.dialog.account
        leads: !look.dialog.isLoggedIn
        onClicked: look.dialog.LoginoutLumo()
    }
    LeadRow {
        objectName: "Web Button"
        icon: "web"
        text: QuendaText.Repositories.GO_TO_SITE
        leads: false
        onClicked: look.dialog.OpenLumocom()
    }
    LeadRow {
        objectName: "Add From File Button"
        icon: "open"
        text: QuendaText.Repositories.ADD_FROM_FILE
        onClicked: look.dialog.ImportFile()
    }
    LeadRow {
        objectName: "Server Settings Button"
        icon: "settings"
        text: QuendaText.SETTINGS_LABEL
        onClicked: look.dialog.OnOpenSettingsPressed()
    }
    LeadRow {
        objectName: "Reset Button"
        icon: "reset"
        text: QuendaText.Lumo.RESET
        color: Theme.danger
        leads: false
        onClicked: look.dialog.OnReset()
    }
}

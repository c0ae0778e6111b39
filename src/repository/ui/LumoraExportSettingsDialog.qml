import QtQuick
import Veldrin

DialogFrame {
    id: look

    required property LumoraExportSettingsDialog dialog

    controller: dialog
    title: dialog.title
    okText: QuendaText.SAVE_LABEL
    contentWidth: 560
    isWrittenIn: true
    sideButtons: PushButton {
        objectName: "Reset Button"
        text: QuendaText.Lumo.RESET
        onClicked: look.dialog.OnResetPressed()
    }

    component Field: SettingRow {
        id: field

        required property string key // of the dialog
        property alias masked: input.masked
        property alias inputName: input.objectName

        InputField {
            id: input

            property bool masked: false

            width: 344
            horizontalAlignment: TextInput.AlignLeft
            echoMode: masked ? TextInput.Password : TextInput.Normal
            inputMethodHints: Qt.ImhUrlCharactersOnly | Qt.ImhNoAutoUppercase | Qt.ImhNoPredictiveText
            placeholderText: QuendaText.Repositories.DEFAULT_LABEL
            text: look.dialog[field.key]
            onTextEdited: look.dialog[field.key] = text
        }
    }

    SettingRow {
        text: QuendaText.Lumo.LUMO_ACCOUNT

        ThemedText {
            text: look.dialog.userAccount
            color: Theme.mute
        }
    }
    Field {
        text: QuendaText.Lumo.SERVER_ADDRESS
        key: "serverAddress"
        inputName: "Server Address Input Field"
    }
    Field {
        text: QuendaText.Lumo.SIGNAL_ADDRESS
        key: "serverSignalAddress"
        inputName: "Server Signal Address"
    }
    Field {
        text: QuendaText.LUMORA_PROJECTS_LABEL
        key: "serverProjectsAddress"
        inputName: "Server Projects Address"
    }
    Field {
        text: QuendaText.Lumo.FTP_ACCOUNT
        key: "ftpAccount"
        inputName: "Ftp Account"
    }
    Field {
        text: QuendaText.Lumo.FTP_PASSWORD
        key: "ftpPWD"
        inputName: "Ftp PWD"
        masked: true
        separated: false
    }
}

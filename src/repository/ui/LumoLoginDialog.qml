import QtQuick
import Veldrin

DialogFrame {
    id: look

    required property LumoLoginDialog dialog

    controller: dialog
    title: dialog.provider
    okText: QuendaText.LOGIN_LABEL
    contentWidth: 512
    firstFocus: emailField
    isWrittenIn: true
    sideButtons: PushButton {
        objectName: "Remind Register Button"
        text: QuendaText.REMIND_PWD
        onClicked: look.dialog.RegisterRemindClicked()
    }

    component Field: InputField {
        property Item next

        width: parent.width
        Keys.onReturnPressed: next ? next.forceActiveFocus() : look.accept()
    }
    component Terms: SettingRow {
        id: terms

        required property bool isOfProgram
        required property CustomToggle toggle

        Row {
            IconButton {
                objectName: terms.isOfProgram ? "Vd Terms Button" : "Provider Terms Button"
                icon: "web"
                name: terms.text
                onClicked: look.dialog.OnTermsClicked(terms.isOfProgram)
            }
            ToggleSwitch {
                objectName: terms.isOfProgram ? "Vd Terms Toggle" : "Provider Terms Toggle"
                anchors.verticalCenter: parent.verticalCenter
                toggle: terms.toggle
                name: terms.text
            }
        }
    }

    ThemedText {
        width: parent.width
        height: implicitHeight + 16
        visible: look.dialog.server
        text: QuendaText.Own.passwordGoesTo.arg(look.dialog.server)
        color: Theme.mute
        wrapMode: Text.Wrap
    }
    Field {
        id: emailField

        objectName: "Email Login Input Field"
        next: passwordField
        placeholderText: QuendaText.Repositories.EMAIL_LABEL
        inputMethodHints: Qt.ImhEmailCharactersOnly | Qt.ImhNoAutoUppercase
        text: look.dialog.email
        onTextEdited: look.dialog.email = text
    }
    Item {
        width: 1
        height: 8
    }
    Field {
        id: passwordField

        objectName: "Password Login Input Field"
        placeholderText: QuendaText.PASSWORD_LABEL
        echoMode: TextInput.Password
        text: look.dialog.password
        onTextEdited: look.dialog.password = text
    }
    Item {
        width: 1
        height: 8
    }
    Terms {
        isOfProgram: true
        toggle: look.dialog.vdTermsToggle
        text: QuendaText.Repositories.TERMS_VD
    }
    Terms {
        visible: look.dialog.hasTerms
        isOfProgram: false
        toggle: look.dialog.providerTermsToggle
        text: QuendaText.Repositories.TERMS_PROVIDER
        separated: false
    }
}

import QtQuick
import Veldrin

DialogFrame {
    id: look

    required property OneDriveLoginDialog dialog

    controller: dialog
    okText: ""

    ThemedText {
        width: parent.width
        text: look.dialog.message.replace(/\//g, "/\u2060") // keeps the page's address in one line
        wrapMode: Text.Wrap
        lineHeight: 1.2
    }
    ThemedText {
        objectName: "Code"
        width: parent.width
        topPadding: 20
        text: look.dialog.code
        size: 32
        font.weight: Font.DemiBold
        font.letterSpacing: 2
        horizontalAlignment: Text.AlignHCenter
        fontSizeMode: Text.HorizontalFit
    }

    buttons: [
        PushButton {
            objectName: "Copy Code Button"
            text: QuendaText.Repositories.COPY_CODE
            onClicked: look.dialog.CopyCodeClicked()
        },
        PushButton {
            objectName: "Open Page Button"
            text: QuendaText.Repositories.OPEN_PAGE
            primary: true
            onClicked: look.dialog.OpenPageClicked()
        }
    ]
}

import QtQuick
import Veldrin

Rectangle {
    id: look

    required property OneDriveTest scene

    color: Theme.surface

    Column {
        anchors.centerIn: parent
        width: Math.min(parent.width - 48, 560)
        spacing: 24

        ThemedText {
            objectName: "Message"
            width: parent.width
            text: look.scene.text
            wrapMode: Text.Wrap
            horizontalAlignment: Text.AlignHCenter
            lineHeight: 1.2
        }
        PushButton {
            objectName: "Run Tests Button"
            anchors.horizontalCenter: parent.horizontalCenter
            text: QuendaText.Own.runTests
            primary: true
            onClicked: look.scene.RunTests()
        }
    }
}

import QtQuick
import Veldrin

// What concerns the whole project and program.
Row {
    id: panel

    required property MenuButtons buttons

    height: 96

    BarButton {
        objectName: "Settings Button"
        anchors.verticalCenter: parent.verticalCenter
        button: panel.buttons.settingsButton
        icon: "settings"
        text: QuendaText.SETTINGS_LABEL
    }
}

import QtQuick
import Veldrin

// Says how players come onto the field, as long as no one shows them here.
Item {
    height: 96

    Icon {
        id: sign

        x: 8
        anchors.verticalCenter: parent.verticalCenter
        name: "fast"
        color: Theme.mute
    }
    ThemedText {
        anchors.left: sign.right
        anchors.leftMargin: 12
        anchors.right: parent.right
        anchors.verticalCenter: parent.verticalCenter
        text: QuendaText.Own.fastModeHint
        wrapMode: Text.WordWrap
    }
}

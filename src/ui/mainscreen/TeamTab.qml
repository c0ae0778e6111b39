import QtQuick
import Veldrin

// Says how players come onto the field, as long as no one shows them here.
Row {
    id: hint

    leftPadding: 8
    rightPadding: 8
    spacing: 12

    Icon {
        anchors.verticalCenter: parent.verticalCenter
        name: "fast"
        color: Theme.mute
    }
    ThemedText {
        anchors.verticalCenter: parent.verticalCenter
        width: 440
        height: 96
        verticalAlignment: Text.AlignVCenter
        text: QuendaText.Own.fastModeHint
        wrapMode: Text.WordWrap
    }
}

import QtQuick
import Veldrin

// Says that the program is busy, and with what.
Item {
    id: sign

    required property ActivityIndicator indicator

    visible: indicator.isShowing && !indicator.givesWay

    Rectangle {
        anchors.fill: parent
        color: "black"
        opacity: 0.3
    }
    Shield {}
    Panel {
        anchors.centerIn: parent
        width: sign.indicator.largeMode ? 400 : 300
        height: content.height + 52

        Column {
            id: content

            anchors.centerIn: parent
            spacing: 16

            Spinner {
                anchors.horizontalCenter: parent.horizontalCenter
            }
            ThemedText {
                id: words

                width: Math.min(implicitWidth, sign.indicator.largeMode ? 360 : 260)
                anchors.horizontalCenter: parent.horizontalCenter
                visible: text
                text: sign.indicator.text
                horizontalAlignment: Text.AlignHCenter
                wrapMode: Text.Wrap
                maximumLineCount: 3
                elide: Text.ElideRight
            }
            PushButton {
                objectName: "Cancel Button"
                anchors.horizontalCenter: parent.horizontalCenter
                visible: sign.indicator.canCancel
                text: QuendaText.CANCEL_LABEL
                onClicked: sign.indicator.Cancel()
            }
        }
    }
}

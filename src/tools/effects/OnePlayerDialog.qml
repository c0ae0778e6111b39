import QtQuick
import Veldrin

DialogFrame {
    id: look

    required property OnePlayerDialog dialog

    controller: dialog
    title: QuendaText.Own.choosePlayer
    contentWidth: 512
    okText: "" // a tap is enough

    Item {
        width: parent.width
        height: visible ? Theme.touchSize + 8 : 0
        visible: look.dialog.hasBalls

        PushButton {
            objectName: "Pick BALLS"
            text: QuendaText.BALLS
            onClicked: look.dialog.BallsClicked()
        }
    }
    TeamLists {
        picker: look.dialog
        ticking: false
    }
}

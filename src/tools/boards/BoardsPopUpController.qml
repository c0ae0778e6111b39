import QtQuick
import Veldrin

PopUpFrame {
    id: look

    required property BoardsPopUpController popUp

    objectName: "Boards Pop Up"
    controller: popUp
    // As wide as the bar, or wider if there are more boards.
    width: Math.min(parent.width - 16, Math.max(1138, 18 + staticStrip.itemsWidth, 18 + animatedStrip.itemsWidth))
    x: (parent.width - width) / 2
    y: parent.height - 116 - height // over the whole bar
    height: strips.height + 16

    Connections {
        target: look.popUp

        function onStarted() {
            staticStrip.show();
            animatedStrip.show();
        }
    }
    Column {
        id: strips

        x: 12
        y: 12
        width: parent.width - 24
        spacing: 8

        BoardStrip {
            id: staticStrip

            width: parent.width
            strip: look.popUp.staticScroll
            title: QuendaText.STATIC_BOARDS_LABEL
            addName: "Add Board Button"
            emptyText: QuendaText.Own.noStaticBoards
        }
        BoardStrip {
            id: animatedStrip

            width: parent.width
            strip: look.popUp.animatedScroll
            title: QuendaText.ANIMATED_BOARDS_LABEL
            addName: "Add Animation Button"
            emptyText: QuendaText.Own.noAnimatedBoards
        }
    }
    PushButton {
        objectName: "Import Boards Button"
        anchors.right: parent.right
        anchors.rightMargin: 12
        y: 12
        text: QuendaText.IMPORT_LABEL
        onClicked: look.popUp.ImportBoards()
    }
}

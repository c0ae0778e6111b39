import QtQuick
import Veldrin

ToolPanel {
    id: look

    required property BodyOrientationDialog dialog

    controller: dialog
    anchors.horizontalCenter: parent.horizontalCenter
    width: row.width + 14
    height: row.height + 16

    Row {
        id: row

        anchors.left: parent.left
        anchors.leftMargin: 2
        y: 8
        spacing: 8

        IconButton {
            objectName: "Close Button"
            anchors.verticalCenter: parent.verticalCenter
            icon: "close"
            name: QuendaText.Own.close
            onClicked: look.dialog.OkButtonClicked()
        }
        Repeater {
            model: [QuendaText.Own.runsForward, QuendaText.Own.runsBackward, QuendaText.Own.runsRightFoot,
                QuendaText.Own.runsLeftFoot]

            FigureTile {
                required property int index
                required property string modelData

                objectName: "Orientation " + ["Front", "Back", "RightFoot", "LeftFoot"][index]
                width: 76
                height: 80
                ground: look.dialog.ground
                picture: look.dialog.pictures[index]
                name: modelData
                isChosen: look.dialog.orientation === index
                onClicked: look.dialog.OnOrientationSelected(index)
            }
        }
    }
}

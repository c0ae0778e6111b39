import QtQuick
import Veldrin

// One row above the bar of the 3D view.
ToolPanel {
    id: look

    required property BodyOrientationDialog dialog

    controller: dialog
    anchors.horizontalCenter: parent.horizontalCenter
    y: parent.height - 112 - height // of the bar's 108
    width: row.width + 14
    height: row.height + 16

    Row {
        id: row

        x: 2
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
                picture: look.dialog.pictures[index]
                name: modelData
                isChosen: look.dialog.orientation === index
                onClicked: look.dialog.OnOrientationSelected(index)
            }
        }
    }
}

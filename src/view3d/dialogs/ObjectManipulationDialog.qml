import QtQuick
import Veldrin

ToolPanel {
    id: look

    required property ObjectManipulationDialog dialog
    readonly property var icons: ["rotate", "move", "raise"]
    readonly property var names: [QuendaText.Own.turn, QuendaText.Own.move, QuendaText.Own.raiseItem]

    controller: dialog
    anchors.horizontalCenter: parent.horizontalCenter
    width: row.width + 12
    height: 48
    isShown: dialog.isShown && (dialog.movements.length > 0 || dialog.hasBillboardOption)

    Row {
        id: row

        anchors.left: parent.left
        anchors.leftMargin: 2

        IconButton {
            objectName: "Close Button"
            height: look.height
            icon: "close"
            name: QuendaText.Own.close
            onClicked: look.dialog.OkButtonClicked()
        }
        SegmentSwitch {
            objectName: "Movement Toggle"
            anchors.verticalCenter: parent.verticalCenter
            visible: options.length > 0
            icons: true
            options: look.dialog.movements.map(movement => look.icons[movement])
            names: look.dialog.movements.map(movement => look.names[movement])
            segmentWidth: 64
            current: look.dialog.movement
            onChosen: index => look.dialog.ChooseMovement(index)
        }
        IconButton {
            objectName: "Rotation Button"
            height: look.height
            visible: look.dialog.canResetAngle
            icon: "reset"
            name: QuendaText.Own.followPlay
            onClicked: look.dialog.OnRotationButtonClicked()
        }
        Item {
            width: 12
            height: 1
            visible: look.dialog.hasBillboardOption && look.dialog.movements.length > 0
        }
        SideSwitch {
            objectName: "Flat And Billboard Toggle"
            anchors.verticalCenter: parent.verticalCenter
            visible: look.dialog.hasBillboardOption
            toggle: look.dialog.flatAndBillboardToggle
            options: [QuendaText.Own.itemLies, QuendaText.Own.itemStands]
            segmentWidth: 88
        }
    }
}

import QtQuick
import Veldrin

// A badge with its number: a press on it adds one, the small button beside it takes one away.
Rectangle {
    id: look

    required property Counter counter
    property alias picture: icon.picture
    property string name // as it is spoken

    implicitHeight: Theme.touchSize
    radius: Theme.radius
    color: counter.currentCount ? Qt.alpha(Theme.accent, 0.25) : Theme.box

    Item {
        objectName: look.objectName ? look.objectName + " Add Button" : ""
        anchors.left: parent.left
        width: parent.width - (remove.visible ? remove.width : 0)
        height: parent.height

        Row {
            anchors.centerIn: parent
            spacing: 4

            PictureView {
                id: icon

                width: 24
                height: 24
                anchors.verticalCenter: parent.verticalCenter
            }
            ThemedText {
                text: "×" + look.counter.currentCount
                visible: look.counter.currentCount
                size: Theme.labelSize
                font.weight: Font.DemiBold
                anchors.verticalCenter: parent.verticalCenter
            }
        }
        PressArea {
            anchors.fill: parent
            button: look.counter.addButton
            name: look.name + " " + look.counter.currentCount
            hint: look.name
        }
    }
    Item {
        id: remove

        objectName: look.objectName ? look.objectName + " Remove Button" : ""
        anchors.right: parent.right
        width: Theme.touchSize
        height: parent.height
        visible: look.counter.currentCount

        Icon {
            anchors.centerIn: parent
            name: "minus"
            size: 18
            color: Theme.mute
        }
        PressArea {
            anchors.fill: parent
            button: look.counter.removeButton
            name: "− " + look.name
        }
    }
}

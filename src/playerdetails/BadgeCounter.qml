import QtQuick
import Veldrin

// A badge with its number: a press on it adds one, the small button on it takes one away. That comes up on the side where
// the finger is not, so who goes on tapping goes on counting.
Rectangle {
    id: look

    required property Counter counter
    property alias picture: icon.picture
    property string name // as it is spoken
    property bool removesOnLeft: QuendaText.isRightToLeft
    readonly property real gap: 4 // reached into, as most people tap on the middle

    implicitHeight: Theme.touchSize
    radius: Theme.radius
    color: counter.currentCount ? Qt.alpha(Theme.accent, 0.25) : Theme.box
    onVisibleChanged: removesOnLeft = QuendaText.isRightToLeft

    PressArea {
        objectName: look.objectName ? look.objectName + " Add Button" : ""
        anchors.fill: parent
        button: look.counter.addButton
        name: look.name + " " + look.counter.currentCount
        hint: look.name
        onPressed: mouse => {
            if (!look.counter.currentCount)
                look.removesOnLeft = mouse.x > width / 2;
        }
    }
    Row {
        x: (parent.width - width + (remove.visible ? (remove.width - look.gap) * (look.removesOnLeft ? 1 : -1) : 0)) / 2
        height: parent.height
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
    Item {
        id: remove

        objectName: look.objectName ? look.objectName + " Remove Button" : ""
        x: look.removesOnLeft ? -look.gap : parent.width - width + look.gap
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

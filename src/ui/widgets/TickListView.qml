import QtQuick
import Veldrin

// A list of things with a tick each, and one tick for all of them above.
Column {
    id: look

    required property TickList list
    property string entryName: "Entry" // its rows are found by this and their text
    property string caption
    property bool captionStays: false // over a single thing, too
    property string allName: "All Items Toggle"
    property real listHeight: 308

    spacing: 4

    component Row: Item {
        id: row

        property string label
        property string sign
        property bool on
        property bool strong: false
        property var picture // instead of a sign

        signal toggled

        width: look.width
        height: thumbnail.visible ? 68 : Theme.touchSize

        Rectangle {
            anchors.fill: parent
            radius: Theme.radius
            color: Theme.box
            visible: area.pressed || area.containsMouse
        }
        Icon {
            id: picture

            x: QuendaText.isRightToLeft ? parent.width - width - 12 : 12
            anchors.verticalCenter: parent.verticalCenter
            visible: row.sign
            name: row.sign
            size: 20
            color: Theme.mute
        }
        Loader {
            id: thumbnail

            anchors.left: parent.left
            anchors.leftMargin: 12
            anchors.verticalCenter: parent.verticalCenter
            active: look.list.hasPictures && !row.strong
            visible: active
            sourceComponent: PictureView {
                width: 80
                height: 56
                picture: row.picture
            }
        }
        ThemedText {
            anchors.left: parent.left
            anchors.leftMargin: thumbnail.visible ? 104 : row.sign ? 44 : 12
            anchors.right: mark.left
            anchors.rightMargin: 12
            anchors.verticalCenter: parent.verticalCenter
            horizontalAlignment: Text.AlignLeft
            text: row.label
            elide: Text.ElideMiddle
            color: row.strong ? Theme.mute : Theme.text
        }
        Rectangle {
            id: mark

            anchors.right: parent.right
            anchors.rightMargin: 12
            anchors.verticalCenter: parent.verticalCenter
            width: 24
            height: 24
            radius: 6
            color: row.on ? Theme.accent : "transparent"
            border.color: row.on ? Theme.accent : Theme.mute
            border.width: 2

            Icon {
                anchors.centerIn: parent
                visible: row.on
                name: "check"
                size: 18
                color: Theme.onAccent
            }
        }
        MouseArea {
            id: area

            anchors.fill: parent
            hoverEnabled: true
            onClicked: row.toggled()
        }

        Accessible.role: Accessible.CheckBox
        Accessible.name: label
        Accessible.checked: on
        Accessible.onPressAction: toggled()
    }

    Row {
        objectName: look.allName
        visible: look.captionStays || look.list.count > 1
        label: look.caption
        strong: true
        on: look.list.allTicked
        onToggled: look.list.TickAll(!on)
    }
    ListView {
        width: parent.width
        height: Math.min(contentHeight, look.listHeight)
        clip: true
        boundsBehavior: Flickable.StopAtBounds
        model: look.list
        delegate: Row {
            required property int index
            required property var model

            objectName: look.entryName + " " + model.label
            label: model.label
            sign: model.sign
            picture: model.picture
            on: model.ticked
            onToggled: look.list.Toggle(index)
        }
    }
}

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
    property size pictureSize: Qt.size(28, 28)

    spacing: 4

    component Row: Item {
        id: row

        property string label
        property string sign
        property alias picture: image.picture
        property string detail
        property bool on
        property bool strong: false
        property alias canTick: mark.visible

        signal toggled

        width: look.width
        height: Math.max(detail ? Math.max(56, texts.height + 16) : Theme.touchSize,
                         image.isEmpty ? 0 : look.pictureSize.height + 8)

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
        PictureView {
            id: image

            anchors.left: parent.left
            anchors.leftMargin: 8
            anchors.verticalCenter: parent.verticalCenter
            width: look.pictureSize.width
            height: look.pictureSize.height
        }
        Column {
            id: texts

            anchors.left: parent.left
            anchors.leftMargin: !image.isEmpty ? look.pictureSize.width + 16 : row.sign ? 44 : 12
            anchors.right: mark.left
            anchors.rightMargin: 12
            anchors.verticalCenter: parent.verticalCenter
            spacing: 2

            ThemedText {
                width: parent.width
                horizontalAlignment: Text.AlignLeft
                text: row.label
                elide: Text.ElideMiddle
                color: row.strong ? Theme.mute : Theme.text
            }
            ThemedText {
                width: parent.width
                visible: row.detail
                horizontalAlignment: Text.AlignLeft
                text: row.detail
                wrapMode: Text.Wrap
                size: Theme.labelSize
                color: Theme.mute
            }
        }
        TickMark {
            id: mark

            anchors.right: parent.right
            anchors.rightMargin: 12
            anchors.verticalCenter: parent.verticalCenter
            on: row.on
        }
        TouchArea {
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
        enabled: look.list.canTickAll
        canTick: look.list.canTickAll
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
            detail: model.detail
            on: model.ticked
            onToggled: look.list.Toggle(index)
        }
    }
}

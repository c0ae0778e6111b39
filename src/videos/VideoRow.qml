import QtQuick
import Veldrin

// A video in a list: a tap opens it, the button at the end is its list's.
Item {
    id: row

    required property var model
    property alias button: place.data

    signal opened

    width: ListView.view.width
    height: 80

    Rectangle {
        anchors.fill: parent
        radius: Theme.radius
        color: Theme.box
        visible: area.pressed || area.containsMouse
    }
    Rectangle {
        id: picture

        anchors.left: parent.left
        anchors.leftMargin: 8
        anchors.verticalCenter: parent.verticalCenter
        width: 112
        height: 63
        color: Theme.line

        Icon {
            anchors.centerIn: parent
            visible: thumbnail.isEmpty
            name: "play"
            color: Theme.mute
        }
        PictureView {
            id: thumbnail

            anchors.fill: parent
            picture: row.model.thumbnail
        }
    }
    Column {
        anchors.left: picture.right
        anchors.leftMargin: 12
        anchors.right: place.left
        anchors.rightMargin: 4
        anchors.verticalCenter: parent.verticalCenter
        spacing: 2

        ThemedText {
            width: parent.width
            horizontalAlignment: Text.AlignLeft
            text: row.model.title
            wrapMode: Text.Wrap
            maximumLineCount: 2
            elide: Text.ElideRight
            lineHeight: 0.95
        }
        ThemedText {
            width: parent.width
            horizontalAlignment: Text.AlignLeft
            text: row.model.origin
            elide: Text.ElideRight
            size: Theme.labelSize
            color: Theme.mute
        }
    }
    TouchArea {
        id: area

        anchors.fill: parent
        hoverEnabled: true
        onClicked: row.opened()
    }
    Item {
        id: place

        anchors.right: parent.right
        anchors.rightMargin: 4
        anchors.verticalCenter: parent.verticalCenter
        width: Theme.touchSize
        height: Theme.touchSize
    }

    Accessible.role: Accessible.ListItem
    Accessible.name: model.title
    Accessible.description: model.origin
    Accessible.onPressAction: opened()
}

import QtQuick
import Veldrin

// A project, a saved team or a folder in the project browser.
Rectangle {
    id: card

    required property int index
    required property var model
    required property LumoraProjectsDialog dialog

    objectName: (model.isFolder ? "Folder " : "Project ") + model.place
    radius: Theme.radius
    color: area.pressed ? Theme.box : Qt.tint(Theme.surface, Qt.rgba(Theme.text.r, Theme.text.g, Theme.text.b, 0.04))
    border.color: Theme.line
    Component.onCompleted: dialog.EnteredView(index)

    TouchArea {
        id: area

        anchors.fill: parent
        onClicked: card.dialog.OnInfoClicked(card.index)
    }
    Rectangle {
        id: ground

        x: 1
        y: 1
        width: parent.width - 2
        height: ownName.visible ? 48 : 66
        radius: Theme.radius
        color: Theme.box

        PictureView {
            id: picture

            anchors.fill: parent
            anchors.margins: 4
            picture: card.model.picture
        }
        Icon {
            anchors.centerIn: parent
            visible: picture.isEmpty
            name: card.model.icon
            size: 36
            color: Theme.mute
        }
    }
    ThemedText {
        id: title

        anchors.left: parent.left
        anchors.right: parent.right
        anchors.margins: 8
        anchors.top: ground.bottom
        anchors.topMargin: 6
        height: 22 // other scripts stand higher
        verticalAlignment: Text.AlignVCenter
        horizontalAlignment: Text.AlignLeft
        text: card.model.title
        font.weight: Font.DemiBold
        elide: Text.ElideMiddle // what tells "Session 1" from "Session 2" stands at the end
    }
    ThemedText {
        id: ownName

        anchors.left: title.left
        anchors.right: title.right
        anchors.top: title.bottom
        height: visible ? 18 : 0
        verticalAlignment: Text.AlignVCenter
        horizontalAlignment: Text.AlignLeft
        visible: card.model.name
        text: card.model.name
        size: Theme.labelSize
        elide: Text.ElideMiddle
    }
    Icon {
        id: sharedAs

        anchors.left: title.left
        anchors.verticalCenter: author.verticalCenter
        visible: name
        name: card.model.sharedAs
        size: 14
        color: Theme.mute
    }
    ThemedText {
        id: author

        anchors.left: sharedAs.visible ? sharedAs.right : title.left
        anchors.leftMargin: sharedAs.visible ? 4 : 0
        anchors.right: title.right
        anchors.top: ownName.bottom
        height: 18
        verticalAlignment: Text.AlignVCenter
        horizontalAlignment: Text.AlignLeft
        visible: !card.model.isFolder
        text: card.model.author || card.model.date
        size: Theme.labelSize
        color: Theme.mute
        elide: Text.ElideRight
    }
    ThemedText {
        anchors.left: title.left
        anchors.right: title.right
        anchors.top: author.bottom
        height: 18
        verticalAlignment: Text.AlignVCenter
        horizontalAlignment: Text.AlignLeft
        visible: !card.model.isFolder && card.model.author
        text: card.model.date
        size: Theme.labelSize
        color: Theme.mute
        elide: Text.ElideRight
    }
    ThemedText {
        anchors.left: title.left
        anchors.right: action.visible ? action.left : title.right
        anchors.rightMargin: action.visible ? 4 : 0
        anchors.verticalCenter: action.verticalCenter
        horizontalAlignment: Text.AlignLeft
        visible: !card.model.isFolder
        text: card.model.status
        size: Theme.labelSize
        color: Theme.mute
        wrapMode: Text.WordWrap
        maximumLineCount: 3
        elide: Text.ElideRight
    }
    PushButton {
        id: action

        objectName: "Action " + card.model.place
        anchors.right: parent.right
        anchors.bottom: parent.bottom
        anchors.margins: 6
        leastWidth: 80
        margin: 12
        visible: card.model.actionText
        text: card.model.actionText
        onClicked: card.dialog.OnDefaultActionClick(card.index)
    }

    Accessible.role: Accessible.Button
    Accessible.name: model.title
    Accessible.onPressAction: card.dialog.OnInfoClicked(index)
}

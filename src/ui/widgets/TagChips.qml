import QtQuick
import Veldrin

// Tags that were picked, each with a cross that takes it off.
Flow {
    id: chips

    required property var model // their names
    property var entryName: (index, name) => "Remove Tag " + index

    signal removed(int index)

    spacing: 8

    Repeater {
        model: chips.model

        Rectangle {
            id: tag

            required property int index
            required property string modelData

            width: Math.min(words.implicitWidth + 14 + Theme.touchSize, chips.width)
            height: Theme.touchSize - 8
            radius: height / 2
            color: Theme.box

            ThemedText {
                id: words

                anchors.left: parent.left
                anchors.leftMargin: 14
                anchors.right: remove.left
                anchors.verticalCenter: parent.verticalCenter
                text: tag.modelData
                size: Theme.labelSize
                elide: Text.ElideRight
            }
            IconButton {
                id: remove

                objectName: chips.entryName(tag.index, tag.modelData)
                anchors.right: parent.right
                anchors.verticalCenter: parent.verticalCenter
                icon: "close"
                size: 16
                name: QuendaText.Repositories.REMOVE + " " + tag.modelData
                onClicked: chips.removed(tag.index)
            }
        }
    }
}

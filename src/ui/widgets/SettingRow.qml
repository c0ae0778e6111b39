import QtQuick
import Veldrin

// One line of a list of settings: what it is on the left, its control on the right, and a hairline below.
Item {
    id: row

    property string text
    property string note // in small below it
    property color noteColor: Theme.mute
    property alias separated: line.visible
    default property alias control: place.data

    width: parent ? parent.width : 0
    implicitHeight: Math.max(54, place.height + 10, words.height + 12)

    Column {
        id: words

        anchors.left: parent.left
        anchors.right: place.left
        anchors.rightMargin: 16
        anchors.verticalCenter: parent.verticalCenter

        ThemedText {
            width: parent.width
            visible: row.text !== ""
            text: row.text
            horizontalAlignment: Text.AlignLeft // the right in some languages, also for Latin letters
            wrapMode: Text.Wrap
        }
        ThemedText {
            width: parent.width
            visible: row.note !== ""
            text: row.note
            horizontalAlignment: Text.AlignLeft
            size: Theme.labelSize
            color: row.noteColor
            wrapMode: Text.Wrap
        }
    }
    Item {
        id: place

        anchors.right: parent.right
        anchors.verticalCenter: parent.verticalCenter
        width: childrenRect.width
        height: childrenRect.height
    }
    Separator {
        id: line

        anchors.bottom: parent.bottom
        width: parent.width
    }

    Accessible.role: Accessible.Grouping // its control has no words of its own
    Accessible.name: text
}

import QtQuick
import Veldrin

// One line of a list of settings: what it is on the left, its control on the right, and a hairline below.
Item {
    id: row

    property string text
    property alias separated: line.visible
    default property alias control: place.data

    width: parent ? parent.width : 0
    implicitHeight: Math.max(54, place.height + 10)

    ThemedText {
        anchors.left: parent.left
        anchors.right: place.left
        anchors.rightMargin: 16
        anchors.verticalCenter: parent.verticalCenter
        text: row.text
        wrapMode: Text.Wrap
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
}

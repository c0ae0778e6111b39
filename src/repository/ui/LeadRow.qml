import QtQuick
import Veldrin

// A line of a list that leads elsewhere: a sign, what it is, and if need be a note in small below.
Item {
    id: row

    property string icon
    property string text
    property string note
    property color color: Theme.text
    property bool leads: true // with an arrow at the end

    signal clicked

    width: parent ? parent.width : 0
    implicitHeight: 56

    Rectangle {
        anchors.fill: parent
        anchors.margins: 2
        radius: Theme.radius
        color: Theme.box
        visible: area.containsMouse || area.pressed
    }
    Icon {
        id: sign

        x: QuendaText.isRightToLeft ? parent.width - width - 12 : 12
        anchors.verticalCenter: parent.verticalCenter
        name: row.icon
        size: 24
        color: row.color === Theme.text ? Theme.mute : row.color
    }
    Column {
        anchors.left: parent.left
        anchors.leftMargin: 52
        anchors.right: parent.right
        anchors.rightMargin: 44
        anchors.verticalCenter: parent.verticalCenter

        ThemedText {
            width: parent.width
            horizontalAlignment: Text.AlignLeft
            text: row.text
            color: row.color
            elide: Text.ElideRight
        }
        ThemedText {
            width: parent.width
            horizontalAlignment: Text.AlignLeft
            visible: row.note
            text: row.note
            size: Theme.labelSize
            color: Theme.mute
            elide: Text.ElideRight
        }
    }
    Icon {
        anchors.right: parent.right
        anchors.rightMargin: 12
        anchors.verticalCenter: parent.verticalCenter
        visible: row.leads
        name: QuendaText.isRightToLeft ? "chevron-left" : "chevron-right"
        size: 20
        color: Theme.mute
    }
    Separator {
        anchors.bottom: parent.bottom
        width: parent.width
    }
    TouchArea {
        id: area

        anchors.fill: parent
        hoverEnabled: true
        onClicked: row.clicked()
    }

    Accessible.role: Accessible.Button
    Accessible.name: note ? text + ", " + note : text
    Accessible.onPressAction: clicked()
}

import QtQuick

// Lifts the panel that it fills off what lies behind.
Item {
    id: shadow

    property real radius: 12

    z: -1

    Repeater {
        model: 8

        Rectangle {
            required property int index

            anchors.fill: parent
            anchors.margins: -2 * index - 1
            anchors.topMargin: -index + 1
            anchors.bottomMargin: -3 * index - 2
            radius: shadow.radius + 2 * index
            color: Qt.rgba(0, 0, 0, 0.0075 * (8 - index)) // fades out, or its end would show as an edge
        }
    }
}

import QtQuick
import Veldrin

// One choice out of a few words side by side. The controller hears `chosen` and sets `current`.
Rectangle {
    id: look

    property var options: [] // words, or names of icons
    property bool icons: false
    property var names: options // as they are spoken
    property var keys: names // as scripts know them
    property int current: 0 // -1: none
    property real segmentWidth: 72 // or as wide as the longest word needs
    readonly property real room: icons ? segmentWidth
        : Math.max(segmentWidth, ...Array.from(options, word => Math.ceil(metrics.advanceWidth(word)) + 16))

    signal chosen(int index)

    /// The first stands where one begins to read.
    function placeOf(index) {
        return 3 + (QuendaText.isRightToLeft ? options.length - 1 - index : index) * room;
    }
    function step(by) {
        const next = current + (QuendaText.isRightToLeft ? -by : by);
        if (next >= 0 && next < options.length)
            chosen(next);
    }

    implicitWidth: options.length * room + 6
    implicitHeight: Theme.touchSize - 8
    radius: Theme.radius
    color: Theme.box
    activeFocusOnTab: true
    Keys.onLeftPressed: step(-1)
    Keys.onRightPressed: step(1)

    FontMetrics {
        id: metrics

        font.pixelSize: Theme.labelSize
        font.weight: Font.DemiBold
    }
    Rectangle {
        x: look.placeOf(Math.max(0, look.current))
        y: 3
        width: look.room
        height: parent.height - 6
        radius: Theme.radius - 2
        color: Theme.accent
        visible: look.current >= 0

        Behavior on x {
            NumberAnimation { duration: Theme.motion; easing.type: Easing.OutCubic }
        }
    }
    Repeater {
        model: look.options

        Item {
            id: segment

            required property int index
            required property string modelData
            readonly property color tint: index === look.current ? Theme.onAccent : Theme.mute

            objectName: look.objectName ? look.objectName + " " + look.keys[index] : ""
            x: look.placeOf(index)
            y: -4 // as high as a finger needs
            width: look.room
            height: Theme.touchSize

            ThemedText {
                anchors.centerIn: parent
                width: Math.min(implicitWidth, parent.width - 8)
                visible: !look.icons
                text: look.icons ? "" : segment.modelData
                elide: Text.ElideRight
                size: Theme.labelSize
                font.weight: Font.DemiBold
                color: segment.tint
            }
            Icon {
                anchors.centerIn: parent
                name: look.icons ? segment.modelData : ""
                size: 20
                color: segment.tint
            }
            TouchArea {
                anchors.fill: parent
                onClicked: look.chosen(segment.index)
            }

            Accessible.role: Accessible.RadioButton
            Accessible.name: look.names[index] ?? ""
            Accessible.checked: index === look.current
            Accessible.onPressAction: look.chosen(index)
        }
    }
}

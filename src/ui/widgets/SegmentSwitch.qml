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
    property real segmentWidth: 72

    signal chosen(int index)

    implicitWidth: options.length * segmentWidth + 6
    implicitHeight: Theme.touchSize - 8
    radius: Theme.radius
    color: Theme.box
    activeFocusOnTab: true
    Keys.onLeftPressed: if (current > 0) chosen(current - 1)
    Keys.onRightPressed: if (current < options.length - 1) chosen(current + 1)

    FocusRing {}
    Rectangle {
        x: 3 + Math.max(0, look.current) * look.segmentWidth
        y: 3
        width: look.segmentWidth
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
            x: 3 + index * look.segmentWidth
            y: -4 // as high as a finger needs
            width: look.segmentWidth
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

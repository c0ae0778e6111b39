import QtQuick
import Veldrin

// A place in a DraggableScrollRect, and what stands there, unless a finger carries it.
Item {
    id: place

    required property int index
    required property DraggableScrollRect scroll
    readonly property bool isCarried: scroll.itemIndex === index
    default property alias content: body.data

    // How many places it steps aside for what is carried.
    readonly property int step: !scroll.isCarrying || isCarried ? 0
                              : index > scroll.itemIndex && index <= scroll.targetIndex ? -1
                              : index < scroll.itemIndex && index >= scroll.targetIndex ? 1 : 0

    width: scroll.itemWidth
    height: scroll.height

    Item {
        id: body

        // Outside the list, which would cut it off.
        parent: place.isCarried ? place.scroll.parent : place
        x: place.isCarried ? place.scroll.x + place.scroll.hand.x - width / 2
                           : place.step * (place.scroll.isMirrored ? -width : width)
        y: place.isCarried ? place.scroll.y + place.scroll.hand.y - height / 2 : 0
        z: place.isCarried ? 1 : 0
        width: place.width
        height: place.height
        scale: place.isCarried ? 0.8 : 1

        Rectangle {
            anchors.fill: parent
            anchors.margins: -2
            radius: Theme.panelRadius
            color: Theme.surface
            visible: place.isCarried

            Shadow {
                anchors.fill: parent
                radius: parent.radius
            }
        }

        Behavior on x {
            enabled: place.scroll.glides && !place.isCarried

            NumberAnimation {
                duration: Theme.motion
                easing.type: Easing.OutCubic
            }
        }
        Behavior on scale {
            NumberAnimation {
                duration: Theme.motion
                easing.type: Easing.OutCubic
            }
        }
    }
}

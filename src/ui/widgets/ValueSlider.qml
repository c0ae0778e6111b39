import QtQuick
import QtQuick.Templates as T
import Veldrin

// A number between two others; `moved` tells of a person's changes only.
T.Slider {
    id: slider

    implicitWidth: 216
    implicitHeight: Theme.touchSize

    ScrollGuard {
        control: slider
    }

    background: Rectangle {
        x: slider.leftPadding
        y: (slider.height - height) / 2
        width: slider.availableWidth
        height: 4
        radius: 2
        color: Theme.line

        Rectangle {
            x: slider.mirrored ? parent.width - width : 0
            width: slider.position * parent.width
            height: parent.height
            radius: 2
            color: Theme.accent
        }
    }
    handle: Rectangle {
        x: slider.visualPosition * (slider.availableWidth - width)
        y: (slider.height - height) / 2
        width: 22
        height: 22
        radius: 11
        color: "white"
        border.color: Theme.accent
        border.width: 2
        scale: slider.pressed ? 1.15 : 1

        Behavior on scale {
            NumberAnimation { duration: Theme.motion }
        }
    }
}

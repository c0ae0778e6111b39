import QtQuick
import Veldrin

// Turns while something is under way.
Item {
    id: spinner

    width: 40
    height: 40

    Repeater {
        model: 8

        Rectangle {
            required property int index

            x: 17
            y: 1
            width: 6
            height: 6
            radius: 3
            color: Theme.text
            opacity: (index + 1) / 8
            transform: Rotation { origin.x: 3; origin.y: 19; angle: index * 45 }
        }
    }
    RotationAnimation on rotation {
        running: spinner.visible
        from: 0
        to: 360
        duration: 3142 // two radians a second
        loops: Animation.Infinite
    }
}

import QtQuick
import Veldrin

// The numbers of the debug panel as plain words over the picture, while a video is recorded.
Item {
    id: look

    required property DebugDialog dialog

    Repeater {
        model: [20, 40, 60, 80, 120]

        ThemedText {
            required property int index
            required property int modelData

            x: 20
            y: modelData
            text: look.dialog.readOut[index] ?? ""
            color: "red"
        }
    }
}

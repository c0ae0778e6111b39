import QtQuick
import Veldrin

// The viewer's controls along the upper edge, and the words about the one under the pointer.
Item {
    id: toolbar

    required property ViewerPanel panel
    property point pointer

    height: 80
    visible: panel.isShown

    Binding {
        target: toolbar.panel
        property: "width"
        value: toolbar.width
    }
    Rectangle {
        anchors.fill: parent
        color: Theme.surface

        Rectangle {
            anchors.bottom: parent.bottom
            width: parent.width
            height: 1
            color: Theme.line
        }
    }
    Repeater {
        model: toolbar.panel

        ViewerControl {
            panel: toolbar.panel
            onPointed: place => {
                if (!toolbar.panel.isSteered) // the pointer stands still then
                    toolbar.pointer = place;
            }
        }
    }
    Rectangle {
        objectName: "Tooltip"
        x: Math.max(0, Math.min(toolbar.pointer.x + 10, toolbar.width - width))
        y: toolbar.pointer.y + 25
        z: 1
        width: words.width + 20
        height: 30
        radius: 6
        color: Theme.text
        visible: words.text

        ThemedText {
            id: words

            anchors.centerIn: parent
            text: toolbar.panel.tip
            size: Theme.labelSize
            color: Theme.surface
        }
    }
}

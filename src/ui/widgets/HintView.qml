import QtQuick
import Veldrin

// The words of a hint, above its control or, where there is no room, below.
Item {
    id: layer

    readonly property Item control: Hints.control
    property rect place

    onControlChanged: {
        words.visible = false;
        rest.stop();
        if (control) {
            place = mapFromItem(control, 0, 0, control.width, control.height);
            rest.start();
        }
    }

    Timer {
        id: rest

        interval: Hints.isForFinger ? 400 : 600
        onTriggered: {
            words.visible = true;
            if (Hints.isForFinger)
                layer.control.hasToldName = true;
        }
    }
    Rectangle {
        id: words

        x: Math.max(8, Math.min(layer.place.x + (layer.place.width - width) / 2, layer.width - width - 8))
        y: layer.place.y > height + 8 ? layer.place.y - height - 4 : layer.place.y + layer.place.height + 4
        width: label.width + 20
        height: 30
        radius: 6
        color: Theme.text
        visible: false

        ThemedText {
            id: label

            anchors.centerIn: parent
            text: Hints.text
            size: Theme.labelSize
            color: Theme.surface
        }
    }
}

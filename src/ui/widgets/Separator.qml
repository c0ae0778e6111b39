import QtQuick
import Veldrin

// A hairline between things, never less than a pixel; give it a width or a height.
Rectangle {
    implicitWidth: Math.max(1, 1 / Theme.unitScale)
    implicitHeight: implicitWidth
    color: Theme.line
    visible: Theme.showSeparator
}

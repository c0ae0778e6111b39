import QtQuick
import Veldrin

// A hairline between things; give it a width or a height.
Rectangle {
    implicitWidth: 1
    implicitHeight: 1
    color: Theme.line
    visible: Theme.showSeparator
}

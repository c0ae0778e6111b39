import QtQuick
import Veldrin

// One of the program's icons (assets/icons), in any colour and size, sharp on every screen.
Image {
    property string name
    property color color: Theme.text
    property real size: 24

    // Reading back a colour's parts leaves out its alpha, which the icon's opacity has.
    readonly property string tint: Qt.rgba(color.r, color.g, color.b, 1).toString().slice(1)

    width: size
    height: size
    opacity: color.a
    sourceSize: Qt.size(Math.round(size * Theme.iconScale), Math.round(size * Theme.iconScale))
    source: name ? "image://icons/" + name + "/" + tint : ""
}

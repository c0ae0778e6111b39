import QtQuick
import Veldrin

// The ground of bars, dialogs and pop-ups. Taps on it do not reach what lies behind.
Rectangle {
    property bool solid: true // what covers the board says so

    radius: Theme.panelRadius
    color: Theme.surface

    Shadow {
        anchors.fill: parent
        radius: parent.radius
    }
    Shield {}
}

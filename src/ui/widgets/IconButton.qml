import QtQuick
import Veldrin

// A small button without state, such as the cross of a dialog.
Item {
    id: look

    property string icon
    property string name // as it is spoken
    property var theme: Theme // whose colours it has
    property color color: theme.mute
    property alias size: glyph.size
    property alias subject: area.subject // of a tap, where that changes

    signal clicked

    implicitWidth: Theme.touchSize
    implicitHeight: Theme.touchSize
    opacity: enabled ? 1 : 0.4

    Rectangle {
        anchors.fill: parent
        anchors.margins: 4
        radius: Theme.radius
        color: look.theme.box
        visible: area.containsMouse || area.pressed
    }
    Icon {
        id: glyph

        anchors.centerIn: parent
        name: look.icon
        color: area.pressed ? look.theme.text : look.color
        size: 20
    }
    HintArea {
        id: area

        anchors.fill: parent
        hint: look.name
        takesAway: look.icon === "bin"
        onClicked: if (!isHeldBack) look.clicked()
    }

    Accessible.role: Accessible.Button
    Accessible.name: name
    Accessible.onPressAction: clicked()
}

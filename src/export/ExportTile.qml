import QtQuick
import Veldrin

// One kind of export: a large sign with its name.
Rectangle {
    id: tile

    property string icon
    property string text

    signal clicked

    height: 112
    radius: Theme.radius
    opacity: enabled ? 1 : 0.4
    color: area.pressed || area.containsMouse
           ? Qt.tint(Theme.box, Qt.rgba(Theme.text.r, Theme.text.g, Theme.text.b, 0.08)) : Theme.box
    activeFocusOnTab: true
    Keys.onSpacePressed: clicked()
    Keys.onReturnPressed: clicked()
    Keys.onEnterPressed: clicked()

    FocusRing {}
    Icon {
        anchors.horizontalCenter: parent.horizontalCenter
        y: 20
        name: tile.icon
        size: 36
        color: Theme.accent
    }
    ThemedText {
        x: 6
        y: 66
        width: parent.width - 12
        height: 40
        text: tile.text
        horizontalAlignment: Text.AlignHCenter
        wrapMode: Text.Wrap
        size: Theme.labelSize
        font.weight: Font.DemiBold
    }
    MouseArea {
        id: area

        anchors.fill: parent
        hoverEnabled: true
        onClicked: tile.clicked()
    }

    Accessible.role: Accessible.Button
    Accessible.name: text
    Accessible.onPressAction: clicked()
}

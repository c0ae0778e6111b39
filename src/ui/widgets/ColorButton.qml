import QtQuick
import Veldrin

// Shows a colour; a tap is to open the colour picker, which points here by the `objectName`.
Item {
    id: look

    property color swatch

    signal clicked

    implicitWidth: Theme.touchSize
    implicitHeight: Theme.touchSize

    Rectangle {
        anchors.centerIn: parent
        width: 28
        height: 28
        radius: 14
        color: look.swatch
        border.color: area.containsMouse ? Theme.accent : Theme.mute
        border.width: 2
    }
    HintArea {
        id: area

        anchors.fill: parent
        hint: QuendaText.COLOR_LABEL
        onClicked: look.clicked()
    }

    Accessible.role: Accessible.Button
    Accessible.name: QuendaText.COLOR_LABEL
    Accessible.onPressAction: clicked()
}

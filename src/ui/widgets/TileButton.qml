import QtQuick
import Veldrin

// A box to tap on, with whatever is put into it: what is chosen has a ring.
Rectangle {
    id: tile

    property color ground: "transparent" // then it has that of all boxes
    property string text // that stands on it, if any
    property string name: text // as it is spoken
    property alias containsMouse: area.containsMouse
    property bool isChosen: false

    signal clicked

    radius: Theme.radius
    color: Qt.tint(ground.a > 0 ? ground : Theme.box, Qt.alpha(Theme.text, area.pressed || area.containsMouse ? 0.08 : 0))
    border.color: isChosen ? Theme.accent : Theme.line
    border.width: isChosen ? 3 : 1

    HintArea {
        id: area

        anchors.fill: parent
        hint: tile.text ? "" : tile.name
        onClicked: tile.clicked()
    }

    Accessible.role: Accessible.Button
    Accessible.name: name
    Accessible.onPressAction: clicked()
}

import QtQuick
import Veldrin

// A token to tap on: what is chosen has a ring.
Rectangle {
    id: tile

    property alias token: preview.token
    property alias hasTagRoom: preview.hasTagRoom
    property string text // below the token
    property string name: text // as it is spoken
    property bool isChosen: false

    signal clicked

    radius: Theme.radius
    color: area.pressed || area.containsMouse ? Qt.tint(Theme.box, Qt.alpha(Theme.text, 0.08)) : Theme.box
    border.color: isChosen ? Theme.accent : Theme.line
    border.width: isChosen ? 3 : 1
    activeFocusOnTab: true
    Keys.onSpacePressed: clicked()

    FocusRing {}
    PlayerPreview {
        id: preview

        anchors.fill: parent
        anchors.margins: 8
        anchors.bottomMargin: tile.text ? 26 : 8
    }
    ThemedText {
        anchors.horizontalCenter: parent.horizontalCenter
        anchors.bottom: parent.bottom
        anchors.bottomMargin: 6
        width: Math.min(implicitWidth, parent.width - 8)
        text: tile.text
        size: Theme.labelSize
        elide: Text.ElideRight
    }
    HintArea {
        id: area

        anchors.fill: parent
        hint: tile.text ? "" : tile.name
        onClicked: if (!hasToldName) tile.clicked()
    }

    Accessible.role: Accessible.Button
    Accessible.name: name
    Accessible.onPressAction: clicked()
}

import QtQuick
import Veldrin

// A picture of a 3D player to tap on: what is chosen has a ring.
Rectangle {
    id: tile

    property alias picture: figure.picture
    property string text // below the picture
    property string name: text // as it is spoken
    property bool isChosen: false

    signal clicked

    width: 88
    height: 92
    radius: Theme.radius
    color: area.pressed || area.containsMouse ? Qt.tint(Theme.box, Qt.alpha(Theme.text, 0.08)) : Theme.box
    border.color: isChosen ? Theme.accent : Theme.line
    border.width: isChosen ? 3 : 1
    activeFocusOnTab: true
    Keys.onSpacePressed: clicked()

    FocusRing {}
    PictureView {
        id: figure

        anchors.fill: parent
        anchors.margins: 4
        anchors.bottomMargin: tile.text ? 24 : 4
    }
    ThemedText {
        anchors.horizontalCenter: parent.horizontalCenter
        anchors.bottom: parent.bottom
        anchors.bottomMargin: 5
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

    Accessible.role: Accessible.RadioButton
    Accessible.name: name
    Accessible.checked: isChosen
    Accessible.onPressAction: clicked()
}

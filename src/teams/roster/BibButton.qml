import QtQuick
import Veldrin

// The colour of a player's bib, or an empty shirt for none.
Item {
    id: look

    required property color bib

    signal clicked

    implicitWidth: Theme.touchSize
    implicitHeight: Theme.touchSize

    Rectangle {
        anchors.centerIn: parent
        width: 28
        height: 28
        radius: 14
        visible: look.bib.a > 0
        color: look.bib
        border.color: area.containsMouse ? Theme.text : Theme.mute
    }
    Icon {
        anchors.centerIn: parent
        visible: look.bib.a === 0
        name: "shirt"
        color: area.containsMouse ? Theme.text : Theme.mute
    }
    HintArea {
        id: area

        anchors.fill: parent
        hint: QuendaText.BIB_LABEL
        onClicked: look.clicked()
    }

    Accessible.role: Accessible.Button
    Accessible.name: QuendaText.BIB_LABEL
    Accessible.onPressAction: clicked()
}

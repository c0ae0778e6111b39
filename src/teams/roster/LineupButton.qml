import QtQuick
import Veldrin

// Whether a player begins, sits on the bench, or neither. Each tap goes on to the next.
Rectangle {
    id: look

    required property NStateToggle toggle
    readonly property string word: [QuendaText.STARTER_LABEL, QuendaText.Own.substitute, "–"][toggle.currentState]
    readonly property bool begins: toggle.currentState === 0

    implicitWidth: 104
    implicitHeight: Theme.touchSize
    radius: Theme.radius
    color: begins ? Qt.alpha(Theme.accent, 0.25) : area.containsMouse ? Theme.box : "transparent"
    border.color: Theme.line
    border.width: begins ? 0 : 1

    ThemedText {
        anchors.centerIn: parent
        width: Math.min(implicitWidth, parent.width - 8)
        text: look.word
        elide: Text.ElideRight
        color: look.toggle.isEmpty ? Theme.mute : Theme.text
    }
    TouchArea {
        id: area

        anchors.fill: parent
        hoverEnabled: true
        onClicked: look.toggle.NextState()
    }

    Accessible.role: Accessible.Button
    Accessible.name: toggle.isEmpty ? QuendaText.Own.notInLineup : word
    Accessible.onPressAction: toggle.NextState()
}

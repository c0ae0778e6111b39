import QtQuick
import Veldrin

// A check box that goes through several marks; `marks` are names of icons, one for each state.
Rectangle {
    id: look

    required property NStateToggle toggle
    property var marks: ["check", "minus", ""]
    property string name // as it is spoken

    implicitWidth: 24
    implicitHeight: 24
    radius: 6
    color: toggle.isEmpty ? "transparent" : Theme.accent
    border.color: toggle.isEmpty ? Theme.mute : Theme.accent
    border.width: 2

    Icon {
        anchors.centerIn: parent
        size: 18
        visible: !look.toggle.isEmpty
        name: look.marks[look.toggle.currentState] ?? look.marks[0]
        color: Theme.onAccent
    }
    TouchArea {
        anchors.fill: parent
        anchors.margins: -10
        onClicked: look.toggle.NextState()
    }

    Accessible.role: Accessible.CheckBox
    Accessible.name: name
    Accessible.onPressAction: toggle.NextState()
}

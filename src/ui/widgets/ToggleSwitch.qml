import QtQuick
import Veldrin

// A switch with a knob, on the right when it is on. Disabled it shows no knob, unless it is held on.
Item {
    id: look

    required property CustomToggle toggle
    property string name // as it is spoken
    property var theme: Theme // whose colours it has

    implicitWidth: 48
    implicitHeight: Theme.touchSize

    Rectangle {
        anchors.verticalCenter: parent.verticalCenter
        width: parent.width
        height: 28
        radius: 14
        color: look.toggle.isActive ? look.theme.accent : look.theme.box
        border.color: look.toggle.isActive ? look.theme.accent : look.theme.line
        opacity: look.toggle.isInteractable ? 1 : 0.5

        Behavior on color {
            ColorAnimation { duration: Theme.motion }
        }

        Rectangle {
            x: look.toggle.isActive ? parent.width - width - 3 : 3
            y: 3
            width: 22
            height: 22
            radius: 11
            color: look.toggle.isActive ? look.theme.onAccent : look.theme.mute
            visible: look.toggle.isInteractable || look.toggle.isActive

            Behavior on x {
                NumberAnimation { duration: Theme.motion; easing.type: Easing.OutCubic }
            }
        }
    }
    TouchArea {
        anchors.fill: parent
        onClicked: look.toggle.OnPointerClick()
    }

    Accessible.role: Accessible.CheckBox
    Accessible.name: name
    Accessible.checked: toggle.isActive
    Accessible.onToggleAction: toggle.OnPointerClick()
}

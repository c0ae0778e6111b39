import QtQuick
import Veldrin

PopUpFrame {
    id: look

    required property AerialPopUp popUp

    function coveredFrom(top) {
        const reach = 20; // of a token
        return popUp.players.filter(place => place.x > x - reach && place.x < x + width + reach
                                             && place.y > top - reach && place.y < top + height + reach).length;
    }

    objectName: "Aerial Pop Up"
    controller: popUp
    below: { // where it covers fewer of those who may go after the ball
        const above = opener.y - gap - height, under = opener.y + opener.height + gap;
        const more = coveredFrom(under) - coveredFrom(above);
        return more && above > 8 && under + height < parent.height - 8 ? more < 0 : hasMoreRoomBelow;
    }
    width: toggle.width + 12
    height: toggle.height + 12

    component Side: Row {
        property string icon
        property string text
        property bool chosen

        spacing: 6

        Icon {
            name: parent.icon
            size: 20
            color: word.color
            anchors.verticalCenter: parent.verticalCenter
        }
        ThemedText {
            id: word

            text: parent.text
            size: Theme.labelSize
            font.weight: Font.DemiBold
            color: parent.chosen ? Theme.onAccent : Theme.mute
            anchors.verticalCenter: parent.verticalCenter
        }
    }
    Rectangle {
        id: toggle

        readonly property real half: Math.max(air.width, ground.width) + 24

        objectName: "Aerial Toggle"
        x: 6
        y: 6
        width: 2 * half + 6
        height: Theme.touchSize
        radius: Theme.radius
        color: Theme.box

        Rectangle {
            x: 3 + (look.popUp.airGroundToggle.isRight ? toggle.half : 0)
            y: 3
            width: toggle.half
            height: parent.height - 6
            radius: Theme.radius - 2
            color: Theme.accent

            Behavior on x {
                NumberAnimation { duration: Theme.motion; easing.type: Easing.OutCubic }
            }
        }
        Side {
            id: air

            x: 3 + (toggle.half - width) / 2
            height: parent.height
            icon: "air"
            text: QuendaText.Own.throughTheAir
            chosen: !look.popUp.airGroundToggle.isRight
        }
        Side {
            id: ground

            x: 3 + toggle.half + (toggle.half - width) / 2
            height: parent.height
            icon: "ground"
            text: QuendaText.Own.onTheGround
            chosen: look.popUp.airGroundToggle.isRight
        }
        PressArea {
            anchors.fill: parent
            button: look.popUp.airGroundToggle
            name: air.text + " / " + ground.text
        }
    }
}

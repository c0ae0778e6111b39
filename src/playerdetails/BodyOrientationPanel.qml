import QtQuick
import Veldrin

// Turns a player: freely where he stands, along his path where he runs.
Column {
    id: panel

    required property PlayerDetailsPopUp popUp

    spacing: 4

    ToggleRow {
        objectName: "Show Body Orientation Toggle"
        toggle: panel.popUp.showBodyOrientationToggle
        text: QuendaText.Own.showFacing
        separated: false
    }
    SegmentSwitch {
        objectName: "Body Orientation"
        visible: panel.popUp.isMoving
        segmentWidth: (panel.width - 6) / 4
        options: [QuendaText.Own.runsForward, QuendaText.Own.runsBackward, QuendaText.Own.runsRightFoot,
            QuendaText.Own.runsLeftFoot]
        names: ["Front", "Back", "Right", "Left"]
        current: panel.popUp.orientation
        onChosen: index => panel.popUp.OnBodyOrientationStateSelected(index)
    }
    Item {
        id: dial

        objectName: "Body Orientation Dial"
        anchors.horizontalCenter: parent.horizontalCenter
        width: 140
        height: 140
        visible: !panel.popUp.isMoving
        activeFocusOnTab: true
        Keys.onLeftPressed: panel.popUp.TurnBy(-15)
        Keys.onRightPressed: panel.popUp.TurnBy(15)

        Rectangle {
            anchors.fill: parent
            radius: width / 2
            color: Theme.box
            border.color: area.pressed ? Theme.accent : Theme.line
            border.width: area.pressed ? 2 : 1
        }
        PlayerPreview {
            anchors.centerIn: parent
            width: 110
            height: 110
            token: panel.popUp.turnedToken
        }
        TouchArea {
            id: area

            property point pressedAt
            property bool turns: false // a finger that scrolls does not

            function turn(mouse) {
                panel.popUp.OnStaticBodyOrientationDrag(Qt.point(mouse.x - width / 2, mouse.y - height / 2));
            }

            anchors.fill: parent
            preventStealing: turns
            onPressed: mouse => {
                pressedAt = Qt.point(mouse.x, mouse.y);
                turns = mouse.source === Qt.MouseEventNotSynthesized;
                if (turns)
                    turn(mouse);
            }
            onPositionChanged: mouse => {
                turns = turns || Math.hypot(mouse.x - pressedAt.x, mouse.y - pressedAt.y) > Qt.styleHints.startDragDistance;
                if (turns)
                    turn(mouse);
            }
            onClicked: mouse => turn(mouse)
        }

        Accessible.role: Accessible.Dial
        Accessible.name: QuendaText.Own.facing
    }
}

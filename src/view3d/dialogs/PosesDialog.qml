import QtQuick
import Veldrin

// At the side of the 3D view, between its bar and the button for the player's eyes.
ToolPanel {
    id: look

    required property PosesDialog dialog

    readonly property bool hasPoses: dialog.isAnimated || dialog.poses.length > 1 // buttons and pictures just stand

    component Figures: Grid {
        id: figures

        required property var poses

        columns: 3
        spacing: 8
        visible: poses.length > 0 && look.hasPoses

        Repeater {
            model: figures.poses

            Column {
                id: figure

                required property int modelData
                readonly property string label: {
                    if (!look.dialog.isAnimated)
                        return "";
                    return QuendaText.Own[look.dialog.sport + "Action" + modelData] ??
                           QuendaText.Own["action" + modelData] ?? "";
                }

                FigureTile {
                    objectName: look.dialog.NameOf(figure.modelData)
                    height: 80
                    ground: look.dialog.ground
                    picture: look.dialog.pictures[figure.modelData]
                    name: figure.label || (QuendaText.Own["pose" + figure.modelData] ?? "")
                    isChosen: look.dialog.chosen.includes(figure.modelData)
                    onClicked: look.dialog.SetPressedButton(figure.modelData)
                }
                ThemedText {
                    width: parent.width
                    height: 22
                    visible: look.dialog.isAnimated
                    horizontalAlignment: Text.AlignHCenter
                    verticalAlignment: Text.AlignVCenter
                    text: figure.label
                    size: Theme.labelSize
                    elide: Text.ElideRight
                }
            }
        }
    }

    controller: dialog
    anchors.right: parent.right
    anchors.rightMargin: 8
    width: 304
    height: Math.min(parent.height - 112 - 72, heading.height + (hasPoses ? poses.height : -12) + switches.height + 24)

    Item {
        id: heading

        width: parent.width
        height: 48

        ThemedText {
            anchors.left: parent.left
            anchors.leftMargin: 16
            anchors.verticalCenter: parent.verticalCenter
            text: look.dialog.isAnimated ? QuendaText.ACTIONS_LABEL : QuendaText.POSES_LABEL
            font.weight: Font.DemiBold
        }
        IconButton {
            objectName: "Close Button"
            anchors.right: parent.right
            anchors.rightMargin: 4
            anchors.verticalCenter: parent.verticalCenter
            icon: "close"
            name: QuendaText.Own.close
            onClicked: look.dialog.OkButtonClicked()
        }
    }
    Flickable {
        id: scroll

        x: 12
        y: heading.height
        width: parent.width - 24
        height: parent.height - heading.height - switches.height - 24
        contentHeight: poses.height
        interactive: contentHeight > height
        boundsBehavior: Flickable.StopAtBounds
        clip: interactive

        Column {
            id: poses

            spacing: 12

            Figures {
                poses: look.dialog.blocks
            }
            Separator {
                width: scroll.width
                visible: look.dialog.blocks.length > 0 && look.dialog.poses.length > 0
            }
            Figures {
                poses: look.dialog.poses
            }
        }
    }
    Item {
        id: switches

        anchors.bottom: parent.bottom
        anchors.bottomMargin: 12
        x: 12
        width: parent.width - 24
        height: look.dialog.canBeMirrored || !look.dialog.isAnimated ? Theme.touchSize : 0

        SideSwitch {
            objectName: "Movement Type Toggle"
            visible: !look.dialog.isAnimated
            anchors.left: parent.left
            anchors.verticalCenter: parent.verticalCenter
            toggle: look.dialog.movementTypeToggle
            icons: true
            options: ["move", "rotate"]
            names: [QuendaText.Own.move, QuendaText.Own.turn]
            segmentWidth: 56
        }
        Row {
            anchors.right: parent.right
            anchors.verticalCenter: parent.verticalCenter
            visible: look.dialog.canBeMirrored
            spacing: 8

            ThemedText {
                anchors.verticalCenter: parent.verticalCenter
                text: QuendaText.Own.mirrorPose
                size: Theme.labelSize
            }
            ToggleSwitch {
                objectName: "Mirror Toggle"
                toggle: look.dialog.mirrorToggle
                name: QuendaText.Own.mirrorPose
            }
        }
    }
}

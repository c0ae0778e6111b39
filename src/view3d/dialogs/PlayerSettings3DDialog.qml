import QtQuick
import Veldrin

DialogFrame {
    id: look

    required property PlayerSettings3DDialog dialog

    controller: dialog
    title: [dialog.teamName, QuendaText.THREED_LABEL].filter(part => part).join(" · ")
    contentWidth: 880

    component Caption: ThemedText {
        size: Theme.labelSize
        color: Theme.mute
    }

    Row {
        spacing: 24

        Column {
            id: team

            readonly property real rest: choices.height - spacing - options.height // for who stands there

            width: 280
            spacing: 12

            Rectangle {
                width: parent.width
                height: parent.rest
                radius: Theme.radius
                color: Theme.box

                PictureView {
                    anchors.fill: parent
                    anchors.margins: 12
                    picture: look.dialog.preview.picture
                }
                MouseArea {
                    property real lastX

                    objectName: "Player Preview"
                    anchors.fill: parent
                    preventStealing: true
                    cursorShape: pressed ? Qt.ClosedHandCursor : Qt.OpenHandCursor
                    onPressed: mouse => lastX = mouse.x
                    onPositionChanged: mouse => {
                        look.dialog.preview.OnInputDrag(mouse.x - lastX);
                        lastX = mouse.x;
                    }
                }
            }
            Column {
                id: options

                width: parent.width

                ToggleRow {
                    objectName: "Use Custom Colors Toggle"
                    text: QuendaText.Own.ownColorsIn3D
                    toggle: look.dialog.useCustomColorsToggle
                    separated: false
                }
                Row {
                    width: parent.width
                    spacing: 8
                    opacity: look.dialog.useCustomColorsToggle.isActive ? 1 : 0.5

                    Repeater {
                        model: 3

                        Rectangle {
                            id: swatch

                            required property int index

                            objectName: "Color Button " + (index + 1)
                            width: (parent.width - 16) / 3
                            height: Theme.touchSize
                            radius: Theme.radius
                            color: look.dialog.colors[index] ?? "transparent"
                            border.color: area.containsMouse ? Theme.text : Theme.line
                            activeFocusOnTab: true
                            Keys.onSpacePressed: look.dialog.ColorButtonPressed(index)

                            FocusRing {}
                            HintArea {
                                id: area

                                anchors.fill: parent
                                hint: QuendaText.COLOR_LABEL + " " + (swatch.index + 1)
                                onClicked: if (!hasToldName) look.dialog.ColorButtonPressed(swatch.index)
                            }

                            Accessible.role: Accessible.Button
                            Accessible.name: QuendaText.COLOR_LABEL + " " + (index + 1)
                            Accessible.onPressAction: look.dialog.ColorButtonPressed(index)
                        }
                    }
                }
                ToggleRow {
                    objectName: "Animate Goalkeeper Toggle"
                    visible: look.dialog.canAnimateGoalkeeper
                    text: QuendaText.ANIMATE_GOALKEEPER_LABEL
                    toggle: look.dialog.animateGoalkeeperToggle
                    separated: false
                }
                SegmentSwitch {
                    objectName: "GK Botao Button"
                    visible: look.dialog.hasGKBotao
                    options: [0, 1, 2].map(option => QuendaText.Own["gkButton" + option])
                    segmentWidth: (parent.width - 6) / 3
                    current: look.dialog.gkBotao
                    onChosen: index => look.dialog.SetGKBotaoOption(index)
                }
            }
        }
        Column {
            id: choices

            readonly property real tileWidth: (width - 5 * 8) / 6

            width: 576
            spacing: 8

            Caption {
                text: QuendaText.DialogLabels.SETTINGS_MODEL
            }
            Grid {
                columns: 6
                spacing: 8

                Repeater {
                    model: look.dialog.models

                    FigureTile {
                        required property int index
                        required property var modelData

                        objectName: "Model " + modelData.name
                        width: choices.tileWidth
                        picture: look.dialog.modelPictures[index]
                        name: QuendaText.Own["model_" + modelData.name] ?? ""
                        isChosen: look.dialog.model === modelData.value
                        onClicked: look.dialog.ModelToggleSelected(modelData.value)
                    }
                }
            }
            Caption {
                text: QuendaText.Own.jersey
            }
            Grid {
                columns: 6
                spacing: 8

                Repeater {
                    model: look.dialog.styles

                    TokenTile {
                        required property int index
                        required property var modelData

                        objectName: "Jersey " + modelData.name
                        width: choices.tileWidth
                        height: 64
                        token: look.dialog.styleTokens[index]
                        name: QuendaText.Own["jersey_" + modelData.name] ?? ""
                        isChosen: look.dialog.style === modelData.value
                        onClicked: look.dialog.StyleSelected(modelData.value)
                    }
                }
            }
        }
    }
}

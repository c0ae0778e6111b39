import QtQuick
import Veldrin

// On the left who stands there, on the right what he looks like.
DialogFrame {
    id: look

    required property PlayerSettings3DDialog dialog

    controller: dialog
    title: [dialog.teamName, QuendaText.THREED_LABEL].filter(part => part).join(" · ")
    titleItem.horizontalAlignment: Text.AlignLeft // whatever script the team's name is in
    contentWidth: dialog.canChooseModel ? 880 : 584

    component Caption: ThemedText {
        anchors.left: parent.left
        size: Theme.labelSize
        color: Theme.mute
    }

    Row {
        spacing: 24

        Column {
            width: 280
            spacing: 8

            Rectangle {
                width: parent.width
                height: Math.max(400, choices.height) - parent.spacing - goalkeeper.height
                radius: Theme.radius
                color: look.dialog.ground.a > 0 ? look.dialog.ground : Theme.box

                PictureView {
                    anchors.fill: parent
                    anchors.margins: 12
                    picture: look.dialog.preview.picture
                }
                TouchArea {
                    property real lastX

                    objectName: "Player Preview"
                    anchors.fill: parent
                    preventStealing: true
                    cursorShape: pressed ? Qt.ClosedHandCursor : Qt.OpenHandCursor
                    activeFocusOnTab: true
                    Keys.onLeftPressed: look.dialog.preview.OnInputDrag(-20)
                    Keys.onRightPressed: look.dialog.preview.OnInputDrag(20)
                    onPressed: mouse => lastX = mouse.x
                    onPositionChanged: mouse => {
                        look.dialog.preview.OnInputDrag(mouse.x - lastX);
                        lastX = mouse.x;
                    }
                }
            }
            Item {
                id: goalkeeper

                width: parent.width
                height: look.dialog.hasGKBotao ? pieces.height : Theme.touchSize

                Column {
                    id: pieces

                    width: parent.width
                    visible: look.dialog.hasGKBotao
                    spacing: 8

                    Caption {
                        text: QuendaText.SportsPositions.POSITIONS_SOCCER_GK
                    }
                    Row {
                        spacing: 8

                        Repeater {
                            model: look.dialog.gkBotaoPictures.length

                            FigureTile {
                                required property int index

                                objectName: "GK Botao " + index
                                height: 64
                                ground: look.dialog.ground
                                picture: look.dialog.gkBotaoPictures[index]
                                name: QuendaText.Own["gkButton" + index]
                                isChosen: look.dialog.gkBotao === index
                                onClicked: look.dialog.SetGKBotaoOption(index)
                            }
                        }
                    }
                }
                ToggleRow {
                    objectName: "Animate Goalkeeper Toggle"
                    height: parent.height
                    visible: look.dialog.canAnimateGoalkeeper
                    text: QuendaText.ANIMATE_GOALKEEPER_LABEL
                    toggle: look.dialog.animateGoalkeeperToggle
                    separated: false
                }
            }
        }
        Column {
            id: choices

            readonly property int columns: look.dialog.canChooseModel ? 6 : 3
            readonly property real tileWidth: (width + 8) / columns - 8

            width: look.dialog.canChooseModel ? 576 : 280
            spacing: 8

            Caption {
                visible: look.dialog.canChooseModel
                text: QuendaText.DialogLabels.SETTINGS_MODEL
            }
            Grid {
                visible: look.dialog.canChooseModel
                columns: look.dialog.models.length > 12 ? 7 : 6
                spacing: 8

                Repeater {
                    model: look.dialog.models

                    FigureTile {
                        required property int index
                        required property var modelData

                        objectName: "Model " + modelData.name
                        width: (choices.width + 8) / parent.columns - 8
                        ground: look.dialog.ground
                        picture: look.dialog.modelPictures[index]
                        name: QuendaText.Own["model_" + modelData.name]
                        isChosen: look.dialog.model === modelData.value
                        onClicked: look.dialog.ModelToggleSelected(modelData.value)
                    }
                }
            }
            Caption {
                visible: look.dialog.canChooseModel
                text: QuendaText.Own.jersey
            }
            Grid {
                visible: look.dialog.canChooseModel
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
                        name: QuendaText.Own["jersey_" + modelData.name]
                        isChosen: look.dialog.style === modelData.value
                        onClicked: look.dialog.StyleSelected(modelData.value)
                    }
                }
            }
            Flow {
                width: parent.width + 1 // tiles are not whole pixels wide
                spacing: 8

                Item {
                    width: 3 * choices.tileWidth + 2 * 8
                    height: Theme.touchSize

                    ToggleRow {
                        objectName: "Use Custom Colors Toggle"
                        width: parent.width - 8
                        height: parent.height
                        text: QuendaText.Own.ownColorsIn3D
                        toggle: look.dialog.useCustomColorsToggle
                        separated: false
                    }
                }
                Repeater {
                    model: [QuendaText.Own.colorOfShirt, QuendaText.Own.colorOfTrim, QuendaText.Own.tokenNumber]

                    TileButton {
                        id: swatch

                        required property int index
                        required property string modelData
                        readonly property int place: look.dialog.colorsByUse[index] // among the team's

                        objectName: "Color Button " + (place + 1)
                        width: choices.tileWidth
                        height: Theme.touchSize
                        opacity: look.dialog.useCustomColorsToggle.isActive ? 1 : 0.5
                        color: look.dialog.colors[place]
                        border.color: containsMouse ? Theme.text : Theme.line
                        text: modelData
                        name: QuendaText.COLOR_LABEL + ": " + text
                        onClicked: look.dialog.ColorButtonPressed(place)

                        ThemedText {
                            anchors.fill: parent
                            anchors.margins: 4
                            horizontalAlignment: Text.AlignHCenter
                            verticalAlignment: Text.AlignVCenter
                            text: swatch.text
                            size: Theme.labelSize
                            fontSizeMode: Text.HorizontalFit
                            minimumPixelSize: 9
                            color: Theme.readableOn(swatch.color)
                        }
                    }
                }
            }
        }
    }
}

import QtQuick
import Veldrin

DialogFrame {
    id: look

    required property Settings3DDialog dialog

    controller: dialog
    title: QuendaText.THREED_SETTINGS_LABEL
    helpTopic: QuickHelpController.SETTINGS_3D
    contentWidth: dialog.isAnimated ? 880 : 560
    sideButtons: [
        PushButton {
            objectName: "Advanced Button"
            text: QuendaText.DialogLabels.SETTINGS_QUALITY_SETTINGS
            onClicked: look.dialog.AdvancedButton()
        }
    ]

    readonly property real columnWidth: dialog.isAnimated ? (contentWidth - 40) / 2 : contentWidth
    readonly property var stadiums: dialog.stadiums // painted each time that they are asked for

    component SliderRow: SettingRow {
        id: row

        property alias name: slider.objectName
        property alias value: slider.value

        signal moved(real value)

        ValueSlider {
            id: slider

            implicitWidth: look.dialog.isAnimated ? 152 : 216
            from: -1
            to: 1
            onMoved: row.moved(value)

            Accessible.name: row.text
        }
    }
    component Heading: ThemedText {
        anchors.left: parent.left
        size: Theme.labelSize
        color: Theme.mute
    }

    Row {
        visible: look.stadiums.length > 1
        bottomPadding: 12

        Repeater {
            model: look.stadiums

            PictureTile {
                required property int index
                required property var modelData

                objectName: "Stadium " + modelData.name
                width: look.contentWidth / look.stadiums.length
                height: 0.64 * (width - 14) + 26 // as its picture needs
                text: QuendaText.Own["stadium_" + modelData.name] ?? "" // halls stand alone
                picture: modelData.picture
                chosen: index === look.dialog.stadium
                onClicked: look.dialog.OnSetStadium(index)
            }
        }
    }
    Row {
        spacing: 40

        Column {
            width: look.columnWidth

            SettingRow {
                text: QuendaText.Own.standColors
                visible: look.dialog.hasStands

                Row {
                    IconButton {
                        objectName: "Reset Colors Button"
                        visible: look.dialog.hasCustomColors
                        icon: "reset"
                        name: QuendaText.Own.originalColors
                        onClicked: look.dialog.ResetColors()
                    }
                    Repeater {
                        model: look.dialog.colors

                        ColorButton {
                            required property int index
                            required property color modelData

                            objectName: "Color " + (index + 1)
                            swatch: modelData
                            onClicked: look.dialog.ColorClicked(index)
                        }
                    }
                }
            }
            ToggleRow {
                objectName: "Rainbow Toggle"
                visible: look.dialog.hasStands
                text: QuendaText.Own.rainbowStands
                toggle: look.dialog.rainbowToggle
            }
            ToggleRow {
                objectName: "Apply Custom Stands"
                visible: look.dialog.hasRemoteStands
                text: QuendaText.Own.decoratedStands
                toggle: look.dialog.applyCustomStands
            }
            ToggleRow {
                objectName: "Apply Custom Colors"
                text: QuendaText.APPLY_BW_CUSTOM_3D
                toggle: look.dialog.applyCustomColors
            }
            ToggleRow {
                objectName: "Eight Bit Mode"
                visible: look.dialog.offersEightBitMode
                text: QuendaText.DialogLabels.EIGHT_BIT_MODE
                note: QuendaText.Own.eightBitTip
                toggle: look.dialog.eightBitMode
            }
            SliderRow {
                name: "Name Scale"
                text: QuendaText.SETTINGS_3DNAME_SIZE
                value: look.dialog.nameScale
                onMoved: value => look.dialog.nameScale = value
            }
            SliderRow {
                name: "Sensitivity Scale"
                text: QuendaText.DialogLabels.SETTINGS_3D_SENSITIVITY
                value: look.dialog.sensitivityScale
                separated: false
                onMoved: value => look.dialog.sensitivityScale = value
            }
        }
        Column {
            width: look.columnWidth
            visible: look.dialog.isAnimated

            Item {
                width: parent.width
                height: Theme.touchSize

                Heading {
                    anchors.verticalCenter: parent.verticalCenter
                    text: QuendaText.ANIMATION_LABEL
                }
                IconButton {
                    objectName: "Reset Animation Settings Button"
                    anchors.right: parent.right
                    icon: "reset"
                    name: QuendaText.Own.resetSettings
                    onClicked: look.dialog.ResetAnimationSettings()
                }
            }
            Repeater {
                model: [
                    {name: "Frame Min Time", text: QuendaText.DialogLabels.SETTINGS_3D_MIN_FRAME_TIME},
                    {name: "Player Max Speed", text: QuendaText.DialogLabels.SETTINGS_3D_MAX_PLAYER_SPEED},
                    {name: "Ball Max Speed", text: QuendaText.DialogLabels.SETTINGS_3D_MAX_BALL_SPEED},
                    {name: "Gravity Speed", text: QuendaText.DialogLabels.SETTINGS_3D_GRAVITY},
                    {name: "Max Height", text: QuendaText.DialogLabels.SETTINGS_3D_BALL_MAX_HEIGHT}
                ]

                SettingRow {
                    id: row

                    required property int index
                    required property var modelData

                    text: modelData.text
                    separated: index < 4

                    Row {
                        spacing: 8

                        ThemedText {
                            anchors.verticalCenter: parent.verticalCenter
                            text: look.dialog.limitRanges[row.index]
                            size: Theme.labelSize
                            color: Theme.mute
                        }
                        NumberField {
                            objectName: row.modelData.name
                            width: 68
                            inputMethodHints: row.index ? Qt.ImhDigitsOnly : Qt.ImhFormattedNumbersOnly
                            validator: NumberValidator {
                                regularExpression: row.index ? /[0-9]{0,3}/ : /[0-9]{0,2}([.,][0-9]{0,3})?/
                            }
                            text: look.dialog.limits[row.index] ?? ""
                            onTextEdited: look.dialog.Write(row.index, text)
                        }
                    }
                }
            }
        }
    }
}

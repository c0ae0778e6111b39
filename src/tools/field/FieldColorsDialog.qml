import QtQuick
import Veldrin

DialogFrame {
    id: look

    required property FieldColorsDialog dialog

    controller: dialog
    low: true
    contentWidth: Math.min(1138, width - 16) - 48 // covers the bar

    readonly property var colors: dialog.colors

    component Switch: Item {
        id: line

        property string text
        required property CustomToggle toggle

        width: 172
        height: Theme.touchSize

        ToggleSwitch {
            id: knob

            objectName: line.objectName
            anchors.left: parent.left
            toggle: line.toggle
            name: line.text
        }
        ThemedText {
            anchors.left: knob.right
            anchors.leftMargin: 8
            anchors.right: parent.right
            height: parent.height
            verticalAlignment: Text.AlignVCenter
            horizontalAlignment: Text.AlignLeft
            fontSizeMode: Text.Fit // some languages have longer words and higher lines
            minimumPixelSize: 11
            text: line.text
            size: Theme.labelSize
            wrapMode: Text.Wrap
        }
        TouchArea {
            anchors.fill: parent
            z: -1
            onClicked: line.toggle.OnPointerClick()
        }
    }

    Item {
        width: parent.width
        height: Theme.touchSize

        Row {
            anchors.left: parent.left
            spacing: 20

            Repeater {
                // As FieldColorsDialog.COLOR_TYPE has them.
                model: [["PRIMARY_COLOR_1", QuendaText.DialogLabels.FIELD_COLORS_COLOR_PRIMARY],
                        ["PRIMARY_COLOR_2", QuendaText.DialogLabels.FIELD_COLORS_COLOR_SECONDARY],
                        ["SECONDARY_COLOR_1", QuendaText.DialogLabels.FIELD_COLORS_COLOR_COURT_PRIMARY],
                        ["SECONDARY_COLOR_2", QuendaText.DialogLabels.FIELD_COLORS_COLOR_COURT_SECONDARY],
                        ["LINE_COLOR", QuendaText.LINES_LABEL]]

                Item {
                    id: choice

                    required property int index
                    required property var modelData
                    readonly property string shade: look.colors[index]

                    function pick() {
                        look.dialog.OnColorClicked(index, objectName);
                    }

                    objectName: "Color " + modelData[0]
                    visible: shade
                    width: 52 + Math.min(name.implicitWidth, 92)
                    height: Theme.touchSize

                    Rectangle {
                        width: Theme.touchSize
                        height: Theme.touchSize
                        anchors.left: parent.left
                        radius: width / 2
                        color: choice.shade || "transparent"
                        border.color: area.containsMouse ? Theme.accent : Theme.line
                        border.width: 2
                    }
                    ThemedText {
                        id: name

                        anchors.left: parent.left
                        anchors.leftMargin: 52
                        anchors.right: parent.right
                        anchors.verticalCenter: parent.verticalCenter
                        horizontalAlignment: Text.AlignLeft
                        text: choice.modelData[1]
                        size: Theme.labelSize
                        wrapMode: Text.Wrap
                    }
                    TouchArea {
                        id: area

                        anchors.fill: parent
                        hoverEnabled: true
                        onClicked: choice.pick()
                    }

                    Accessible.role: Accessible.Button
                    Accessible.name: name.text
                    Accessible.onPressAction: pick()
                }
            }
        }
        Row {
            anchors.right: parent.right
            width: 500 // of them all, so that whatever comes moves nothing
            spacing: 8

            Switch {
                objectName: "Flat Toggle"
                width: 140
                text: QuendaText.DialogLabels.FIELD_COLORS_PRESET_FLAT
                toggle: look.dialog.flatToggle
            }
            Switch {
                objectName: "All Boards Toggle"
                visible: look.dialog.mayBeAppliedToAll
                text: QuendaText.SUBSTITUTION_ALLBOARDS
                toggle: look.dialog.allBoardsToggle
            }
            Switch {
                objectName: "Set As Default Toggle"
                visible: look.dialog.mayBeSetAsDefault
                text: QuendaText.DialogLabels.FIELD_COLORS_SET_AS_DEFAULT
                toggle: look.dialog.setAsDefaultToggle
            }
            PushButton {
                objectName: "Reset Default Colors Button"
                width: 172
                visible: look.dialog.mayBeReset
                text: QuendaText.Own.originalColors
                onClicked: look.dialog.OnResetDefaultColorsPressed()
            }
        }
    }
    sideButtons: SegmentSwitch {
        objectName: "Mode"
        anchors.verticalCenter: parent.verticalCenter
        options: [QuendaText.DialogLabels.FIELD_COLORS_PRESET_DEFAULT, QuendaText.DialogLabels.FIELD_COLORS_PRESET_BW,
                  QuendaText.DialogLabels.FIELD_COLORS_PRESET_2COLORS].concat(
                      look.dialog.hasThreeColors ? [QuendaText.DialogLabels.FIELD_COLORS_PRESET_3COLORS] : [])
        current: look.dialog.currentMode
        segmentWidth: 128
        onChosen: index => look.dialog.OnModeToggleClicked(index)
    }
}

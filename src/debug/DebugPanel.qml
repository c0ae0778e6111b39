import QtQuick
import Veldrin

// For those who develop the program: how fast it draws, and fields to try other values.
Item {
    id: look

    required property DebugDialog dialog

    Loader {
        active: look.dialog.isRecording
        sourceComponent: DebugExportCamera {
            dialog: look.dialog
        }
    }
    Panel {
        anchors.right: parent.right
        anchors.margins: 8
        y: 8
        width: 248
        height: content.height + 16

        Column {
            id: content

            x: 16
            width: parent.width - 32
            spacing: 4

            Item {
                width: parent.width
                height: Theme.touchSize + 8

                ThemedText {
                    objectName: "FPS Text"
                    anchors.verticalCenter: parent.verticalCenter
                    text: look.dialog.readOut[0] ?? ""
                    font.weight: Font.DemiBold
                }
                IconButton {
                    objectName: "Close Button"
                    anchors.right: parent.right
                    anchors.rightMargin: -12
                    anchors.verticalCenter: parent.verticalCenter
                    icon: "close"
                    name: QuendaText.Own.close
                    onClicked: look.dialog.CloseButton()
                }
            }
            Repeater {
                model: ["Target FPS Input", "Antialias Input", "Shadow Input", "Screen Width Input",
                        "Stadium Input", "Home Model Input", "Away Model Input"].slice(0, look.dialog.inputs.length)

                Item {
                    id: row

                    required property int index
                    required property string modelData

                    width: content.width
                    height: Theme.touchSize

                    ThemedText {
                        anchors.verticalCenter: parent.verticalCenter
                        text: look.dialog.readOut[row.index + 1] ?? ""
                    }
                    NumberField {
                        objectName: row.modelData
                        anchors.right: parent.right
                        width: 68
                        text: look.dialog.inputs[row.index]
                        onTextEdited: look.dialog.Write(row.index, text)
                        onAccepted: look.dialog.ApplyButton()
                    }
                }
            }
            Grid {
                columns: 2
                rowSpacing: 4
                columnSpacing: 8

                Repeater {
                    model: [["Boxes", look.dialog.boxesToggle], ["Ink Points", look.dialog.inkPointsToggle],
                            ["Footsteps", look.dialog.footstepsToggle], ["Log", look.dialog.logToggle]]

                    TileButton {
                        required property var modelData

                        objectName: modelData[0] + " Toggle"
                        width: (content.width - 8) / 2
                        height: Theme.touchSize
                        text: modelData[0]
                        isChosen: modelData[1].isActive
                        onClicked: modelData[1].OnPointerClick()

                        ThemedText {
                            anchors.centerIn: parent
                            text: parent.text
                        }
                    }
                }
            }
            PushButton {
                objectName: "Reset Model Button"
                anchors.right: parent.right
                visible: look.dialog.inputs.length > 4
                text: QuendaText.Own.resetSettings
                onClicked: look.dialog.ResetModel()
            }
            PushButton {
                objectName: "Apply Button"
                anchors.right: parent.right
                text: QuendaText.Own.apply
                onClicked: look.dialog.ApplyButton()
            }
        }
    }
}

import QtQuick
import Veldrin

DialogFrame {
    id: look

    required property FieldDialog dialog

    controller: dialog
    title: QuendaText.FIELD_LABEL
    helpTopic: QuickHelpController.PITCH
    contentWidth: 8 * 104 // tiles

    readonly property var drawingPictures: dialog.drawingPictures
    readonly property var cameraPictures: dialog.cameraPictures

    component Switch: ToggleRow {
        height: Theme.touchSize
        separated: false
    }

    Grid {
        columns: 8
        rowSpacing: 4
        bottomPadding: 8

        Repeater {
            model: look.dialog.drawings

            PictureTile {
                required property int index
                required property string modelData

                objectName: "Drawing " + modelData
                text: QuendaText.Own["drawing_" + modelData]
                picture: look.drawingPictures[index]
                chosen: look.dialog.selectedDrawing === modelData
                onClicked: look.dialog.OnTextureButtonClicked(index)
            }
        }
        PictureTile {
            objectName: "Drawing PHOTO"
            text: QuendaText.PHOTO_LABEL
            picture: look.dialog.photoPicture
            chosen: look.dialog.selectedDrawing === "PHOTO"
            onClicked: look.dialog.OnPhotoButtonClicked()
        }
    }
    Separator {
        width: parent.width
    }
    Row {
        topPadding: 12
        spacing: 24

        Row {
            Repeater {
                model: [QuendaText.Own.wholeField, QuendaText.Own.leftHalf, QuendaText.Own.rightHalf]

                PictureTile {
                    required property int index
                    required property string modelData

                    objectName: "Camera " + index
                    width: 112
                    text: modelData
                    picture: look.cameraPictures[index]
                    chosen: look.dialog.selectedCameraButtonIndex === index
                    onClicked: look.dialog.SelectCamera(index)
                }
            }
        }
        Column {
            width: 216

            Item {
                width: parent.width
                height: Theme.touchSize

                SideSwitch {
                    objectName: "Perspective Toggle"
                    anchors.verticalCenter: parent.verticalCenter
                    toggle: look.dialog.perspectiveToggle
                    options: [QuendaText.Own.fromAbove, QuendaText.Own.tilted]
                    segmentWidth: 105
                }
            }
            Switch {
                objectName: "Reverse Toggle"
                visible: look.dialog.perspectiveToggle.isRight
                text: QuendaText.Own.fromOtherSide
                toggle: look.dialog.reverseToggle
            }
        }
        Column {
            width: 232

            PushButton {
                objectName: "Field Colors Button"
                width: parent.width
                visible: look.dialog.mayChangeColors
                icon: "palette"
                text: QuendaText.DialogLabels.FIELD_COLORS_LABEL
                onClicked: look.dialog.OnFieldColorsButtonClicked()
            }
            Switch {
                objectName: "Include Goals Toggle"
                visible: look.dialog.hasGoals
                text: QuendaText.DialogLabels.FIELD_INCLUDE_GOALS
                toggle: look.dialog.includeGoalsToggle
            }
        }
    }
}

import QtQuick
import Veldrin

DialogFrame {
    id: look

    required property FieldDialog dialog

    controller: dialog
    title: QuendaText.FIELD_LABEL
    helpTopic: QuickHelpController.PITCH
    contentWidth: 8 * tileWidth

    readonly property real tileWidth: 104
    readonly property var drawingPictures: dialog.drawingPictures
    readonly property var cameraPictures: dialog.cameraPictures

    component Tile: Item {
        id: tile

        property string text
        property alias picture: view.picture
        property bool chosen: false

        signal clicked

        width: look.tileWidth
        height: 88
        activeFocusOnTab: true
        Keys.onSpacePressed: clicked()

        Rectangle {
            x: 4
            width: parent.width - 8
            height: 68
            radius: Theme.radius
            color: tile.chosen ? Theme.accent : area.pressed || area.containsMouse || tile.activeFocus ? Theme.line : Theme.box

            Icon {
                anchors.centerIn: parent
                visible: view.isEmpty
                name: "picture"
                color: Theme.mute
            }
            PictureView {
                id: view

                anchors.centerIn: parent
                width: 90
                height: 62
            }
        }
        ThemedText {
            x: -4
            y: 70
            width: parent.width + 8
            height: 18
            horizontalAlignment: Text.AlignHCenter
            verticalAlignment: Text.AlignVCenter
            text: tile.text
            elide: Text.ElideRight
            size: Theme.labelSize
            color: tile.chosen ? Theme.text : Theme.mute
        }
        MouseArea {
            id: area

            anchors.fill: parent
            hoverEnabled: true
            onClicked: tile.clicked()
        }

        Accessible.role: Accessible.RadioButton
        Accessible.name: text
        Accessible.checked: chosen
        Accessible.onPressAction: clicked()
    }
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

            Tile {
                required property int index
                required property string modelData

                objectName: "Drawing " + modelData
                text: QuendaText.Own["drawing_" + modelData]
                picture: look.drawingPictures[index]
                chosen: look.dialog.selectedDrawing === modelData
                onClicked: look.dialog.OnTextureButtonClicked(index)
            }
        }
        Tile {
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

                Tile {
                    required property int index
                    required property string modelData

                    objectName: "Camera " + index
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

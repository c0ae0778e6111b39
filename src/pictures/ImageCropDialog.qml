import QtQuick
import Veldrin

DialogFrame {
    id: look

    required property ImageCropDialog dialog

    controller: dialog
    title: QuendaText.Own.cropPicture
    contentWidth: 640
    sideButtons: PushButton {
        objectName: "Reset Button"
        icon: "reset"
        text: QuendaText.Lumo.RESET
        onClicked: look.dialog.ResetButtonClicked()
    }

    component Switch: Row {
        id: option

        required property CustomToggle toggle
        required property string text
        property alias switchName: control.objectName

        spacing: 12

        ToggleSwitch {
            id: control

            toggle: option.toggle
            name: option.text
        }
        ThemedText {
            anchors.verticalCenter: parent.verticalCenter
            text: option.text

            TouchArea {
                anchors.fill: parent
                onClicked: option.toggle.OnPointerClick()
            }
        }
    }

    Item {
        id: table

        width: parent.width
        height: 436
        clip: true

        Rectangle {
            anchors.fill: parent
            radius: Theme.radius
            color: Theme.box
        }
        Item {
            id: frame

            x: (parent.width - width) / 2
            y: look.dialog.isToken ? 12 : (parent.height - height) / 2
            width: look.dialog.frameSize.width
            height: look.dialog.frameSize.height

            Canvas { // what is transparent
                anchors.fill: parent
                onPaint: {
                    const context = getContext("2d");
                    context.fillStyle = "#ffffff";
                    context.fillRect(0, 0, width, height);
                    context.fillStyle = "#d0d0d0";
                    for (let y = 0; y < height; y += 12)
                        for (let x = y / 12 % 2 * 12; x < width; x += 24)
                            context.fillRect(x, y, 12, 12);
                }
            }
            Rectangle {
                anchors.fill: parent
                visible: look.dialog.background.isActive
                color: look.dialog.backgroundColor
            }
            PictureView {
                x: look.dialog.place.x
                y: look.dialog.place.y
                width: look.dialog.place.width
                height: look.dialog.place.height
                picture: look.dialog.picture
            }
            Rectangle { // what will not be seen
                anchors.fill: parent
                anchors.margins: -border.width
                color: "transparent"
                border.width: 640
                border.color: Qt.rgba(Theme.surface.r, Theme.surface.g, Theme.surface.b, 0.7)
            }
            Rectangle {
                anchors.fill: parent
                anchors.margins: -2
                color: "transparent"
                border.width: 2
                border.color: Theme.accent
            }
        }
        DragAndPinchArea {
            property bool movesNumber: false

            objectName: "Image To Crop"
            anchors.fill: parent
            onPressed: (place, isAlone) => {
                movesNumber = isAlone && number.visible && number.contains(mapToItem(number, place));
            }
            onMoved: delta => movesNumber ? look.dialog.MoveNumber(delta) : look.dialog.OnFingerMove(delta)
            onPinched: (delta, middle) => look.dialog.OnPinch(delta, mapToItem(frame, middle))
        }
        // As on the field: the number over the picture, the name at its foot.
        Item {
            readonly property real unit: height / 1.91 // of the token

            anchors.fill: frame
            visible: look.dialog.isToken

            PlayerPreview {
                x: (parent.width - width) / 2 + look.dialog.numberPlace.x * parent.height
                y: look.dialog.numberPlace.y * parent.height
                width: parent.height
                height: parent.height
                visible: look.dialog.numberShown.isActive
                token: look.dialog.numberSample

                Item {
                    id: number

                    objectName: "Number Text"
                    anchors.centerIn: parent
                    width: 100
                    height: 100
                }
            }
            PictureView {
                anchors.horizontalCenter: parent.horizontalCenter
                y: parent.height - 0.08 * parent.unit
                width: 2.2 * parent.unit
                height: 0.64 * parent.unit
                visible: look.dialog.nameShown.isActive
                picture: look.dialog.nameSample
            }
        }
    }
    Item {
        width: parent.width
        height: Theme.touchSize + 12

        Row {
            anchors.left: parent.left
            anchors.bottom: parent.bottom
            spacing: 28

            Switch {
                switchName: "Black BG Field"
                toggle: look.dialog.background
                text: QuendaText.Own.background
            }
            Rectangle {
                objectName: "Bg Color Button"
                width: Theme.touchSize
                height: Theme.touchSize
                radius: Theme.radius
                visible: look.dialog.background.isActive
                color: look.dialog.backgroundColor
                border.color: Theme.line

                TouchArea {
                    anchors.fill: parent
                    onClicked: look.dialog.BGButtonClicked()
                }

                Accessible.role: Accessible.Button
                Accessible.name: QuendaText.Own.background
                Accessible.onPressAction: look.dialog.BGButtonClicked()
            }
            Switch {
                visible: look.dialog.canHideTexts
                switchName: "Custom Image Appearance Number Toggle"
                toggle: look.dialog.numberShown
                text: QuendaText.Own.showNumber
            }
            Switch {
                visible: look.dialog.canHideTexts
                switchName: "Custom Image Appearance Name Toggle"
                toggle: look.dialog.nameShown
                text: QuendaText.Own.showName
            }
        }
    }
}

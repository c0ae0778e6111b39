import QtQuick
import Veldrin

// The field from above, with cameras round it that look at its middle.
PopUpFrame {
    id: look

    required property CameraPopUpController popUp

    objectName: "Camera Pop Up"
    controller: popUp
    width: ground.width + 16
    height: ground.height + 16

    Rectangle {
        id: ground

        x: 8
        y: 8
        width: 372
        height: 268
        radius: Theme.radius
        color: look.popUp.ground

        PictureView {
            anchors.centerIn: parent
            width: 264
            height: 176
            picture: look.popUp.field
        }
    }
    Repeater {
        // By the place that the camera looks from, row by row, with where it looks to.
        model: [
            {name: "Down Right", yaw: 135}, {name: "Down", yaw: 180}, {name: "Down Left", yaw: 225},
            {name: "Right", yaw: 90}, null, {name: "Left", yaw: 270},
            {name: "Up Right", yaw: 45}, {name: "Up", yaw: 0}, {name: "Up Left", yaw: 315}
        ]

        Item {
            id: place

            required property int index
            required property var modelData
            readonly property bool chosen: index === look.popUp.currentCameraPosition
            readonly property int column: index % 3
            readonly property int row: Math.floor(index / 3)

            objectName: modelData ? "Camera " + modelData.name : ""
            x: ground.x + column * width
            y: ground.y + row * height
            width: ground.width / 3
            height: ground.height / 3
            visible: modelData
            activeFocusOnTab: true
            Keys.onSpacePressed: look.popUp.CameraItemClicked(index)

            Rectangle {
                x: 6 + place.column * (parent.width - width - 12) / 2
                y: 6 + place.row * (parent.height - height - 12) / 2
                width: 36
                height: 36
                radius: 18
                color: place.chosen ? Theme.accent : area.containsMouse || place.activeFocus ? Theme.box : Theme.surface

                Icon {
                    anchors.centerIn: parent
                    name: "camera-above"
                    color: place.chosen ? Theme.onAccent : Theme.text
                    rotation: place.modelData ? place.modelData.yaw : 0
                }
            }
            HintArea {
                id: area

                anchors.fill: parent
                hint: place.modelData ? QuendaText.Own["camera" + place.modelData.yaw] : ""
                onClicked: if (!hasToldName) look.popUp.CameraItemClicked(place.index)
            }

            Accessible.role: Accessible.RadioButton
            Accessible.name: area.hint
            Accessible.checked: chosen
            Accessible.onPressAction: look.popUp.CameraItemClicked(index)
        }
    }
}

import QtQuick
import Veldrin

// The field from above, with cameras round it that look at its middle, where one can stand, and what the chosen one sees.
PopUpFrame {
    id: look

    required property CameraPopUpController popUp

    // By the place that the camera looks from, row by row, with where it looks to.
    readonly property var places: [
        {name: "Down Right", yaw: 135}, {name: "Down", yaw: 180}, {name: "Down Left", yaw: 225},
        {name: "Right", yaw: 90}, {name: "Center", yaw: 90}, {name: "Left", yaw: 270},
        {name: "Up Right", yaw: 45}, {name: "Up", yaw: 0}, {name: "Up Left", yaw: 315}
    ]
    property int pointedAt: -1
    readonly property int shown: pointedAt >= 0 ? pointedAt : popUp.currentCameraPosition

    function middleOf(index) {
        return Qt.point(26 + index % 3 * (ground.width - 52) / 2, 26 + Math.floor(index / 3) * (ground.height - 52) / 2);
    }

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
        clip: true

        PictureView {
            anchors.centerIn: parent
            width: 300
            height: 200
            picture: look.popUp.field
        }
        Icon {
            readonly property point apex: look.middleOf(look.shown)

            x: apex.x - size / 2
            y: apex.y - size
            name: "view-wedge"
            size: 260
            color: Qt.alpha("white", 0.3)
            transformOrigin: Item.Bottom
            rotation: look.places[look.shown].yaw
        }
        Repeater {
            model: look.places

            Item {
                id: place

                required property int index
                required property var modelData
                readonly property bool chosen: index === look.popUp.currentCameraPosition
                readonly property bool isCenter: modelData.name === "Center"
                readonly property point middle: look.middleOf(index)

                objectName: "Camera " + modelData.name
                x: index % 3 * width
                y: Math.floor(index / 3) * height
                width: ground.width / 3
                height: ground.height / 3

                Rectangle {
                    x: place.middle.x - place.x - width / 2
                    y: place.middle.y - place.y - height / 2
                    width: 40
                    height: 40
                    radius: 20
                    opacity: place.isCenter && !look.popUp.offersCenter ? 0.4 : 1
                    color: place.chosen ? Theme.accent : Theme.surface

                    Icon {
                        anchors.centerIn: parent
                        name: place.isCenter ? "player" : "camera-above"
                        color: place.chosen ? Theme.onAccent : Theme.text
                        rotation: place.isCenter ? 0 : place.modelData.yaw
                    }
                }
                HintArea {
                    id: area

                    anchors.fill: parent
                    hint: QuendaText.Own["camera" + (place.isCenter ? "Center" : place.modelData.yaw)]
                    onEntered: look.pointedAt = place.index
                    onExited: look.pointedAt = -1
                    onClicked: look.popUp.CameraItemClicked(place.index)
                }

                Accessible.role: Accessible.RadioButton
                Accessible.name: area.hint
                Accessible.checked: chosen
                Accessible.onPressAction: look.popUp.CameraItemClicked(index)
            }
        }
    }
}

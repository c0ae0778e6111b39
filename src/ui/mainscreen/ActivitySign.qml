import QtQuick
import Veldrin

// Says that the program is busy, and with what.
Item {
    id: sign

    required property ActivityIndicator indicator

    visible: indicator.isShowing

    Rectangle {
        anchors.fill: parent
        color: "black"
        opacity: 0.3
    }
    Shield {}
    Panel {
        anchors.centerIn: parent
        width: sign.indicator.largeMode ? 400 : 300
        height: content.height + 52

        Column {
            id: content

            anchors.centerIn: parent
            spacing: 16

            Item {
                id: spinner

                anchors.horizontalCenter: parent.horizontalCenter
                width: 40
                height: 40

                Repeater {
                    model: 8

                    Rectangle {
                        required property int index

                        x: 17
                        y: 1
                        width: 6
                        height: 6
                        radius: 3
                        color: Theme.text
                        opacity: (index + 1) / 8
                        transform: Rotation { origin.x: 3; origin.y: 19; angle: index * 45 }
                    }
                }
                RotationAnimation on rotation {
                    running: sign.visible
                    from: 0
                    to: 360
                    duration: 3142 // two radians a second
                    loops: Animation.Infinite
                }
            }
            ThemedText {
                id: words

                width: Math.min(implicitWidth, sign.indicator.largeMode ? 360 : 260)
                anchors.horizontalCenter: parent.horizontalCenter
                visible: text
                text: sign.indicator.text
                horizontalAlignment: Text.AlignHCenter
                wrapMode: Text.Wrap
                maximumLineCount: 3
                elide: Text.ElideRight
            }
        }
    }
}

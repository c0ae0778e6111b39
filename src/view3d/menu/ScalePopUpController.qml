import QtQuick
import Veldrin

PopUpFrame {
    id: look

    required property ScalePopUpController popUp

    objectName: "Scale Pop Up"
    controller: popUp
    width: 3 * cell + 24
    height: scale.y + scale.height + 12

    readonly property real cell: 80

    Row {
        id: steps

        x: 12
        y: 12

        Repeater {
            model: 3

            Item {
                id: step

                required property int index
                readonly property bool chosen: look.popUp.currentScale === index + 1

                objectName: "Scale " + (index + 1)
                width: look.cell
                height: 76

                Rectangle {
                    anchors.fill: parent
                    anchors.margins: 2
                    radius: Theme.radius
                    color: step.chosen ? Theme.accent
                         : area.containsMouse ? Theme.line : Theme.box
                }
                Icon {
                    anchors.horizontalCenter: parent.horizontalCenter
                    anchors.bottom: parent.bottom
                    anchors.bottomMargin: 10
                    name: "player"
                    size: 20 + 18 * step.index
                    color: step.chosen ? Theme.onAccent : Theme.text
                }
                TouchArea {
                    id: area

                    anchors.fill: parent
                    hoverEnabled: true
                    onClicked: look.popUp.ScaleButtonClicked(step.index)
                }

                Accessible.role: Accessible.RadioButton
                Accessible.name: (index + 1) + "x"
                Accessible.checked: chosen
                Accessible.onPressAction: look.popUp.ScaleButtonClicked(index)
            }
        }
    }
    // Its handle stands below the middle of each step.
    ValueSlider {
        id: slider

        readonly property real handleSize: 22

        objectName: "Scale Slider"
        x: steps.x + (look.cell - handleSize) / 2
        y: steps.y + steps.height + 4
        width: 2 * look.cell + handleSize
        from: 1
        to: 3
        stepSize: 0.1
        snapMode: ValueSlider.SnapAlways
        value: look.popUp.currentScale
        onMoved: look.popUp.ApplyScale(value)

        Accessible.name: scale.text
    }
    ThemedText {
        id: scale

        anchors.horizontalCenter: parent.horizontalCenter
        y: slider.y + slider.height - 2
        text: look.popUp.scaleText
        font.weight: Font.DemiBold
    }
}

import QtQuick
import Veldrin

PopUpFrame {
    id: look

    required property SpeedPopUpController popUp

    objectName: "Speed Pop Up"
    controller: popUp
    width: steps.width + 24
    height: speed.y + speed.height + 12

    SegmentSwitch {
        id: steps

        objectName: "Speed"
        x: 12
        y: 16
        segmentWidth: 60
        options: look.popUp.steps
        names: ["0.25x", "0.5x", "1x", "2x", "4x"]
        current: look.popUp.step
        onChosen: index => look.popUp.ScaleButtonClicked(index)
    }
    // Its handle stands below the steps: their speeds lie as far from each other as the slider's.
    SliderWithPointerUp {
        id: slider

        readonly property real handleSize: 22

        objectName: "Speed Slider"
        x: steps.x + 3 + (steps.segmentWidth - handleSize) / 2
        y: steps.y + steps.height + 4
        width: 4 * steps.segmentWidth + handleSize
        stepSize: look.popUp.snapPrecision
        snapMode: SliderWithPointerUp.SnapAlways
        value: look.popUp.sliderValue
        onMoved: look.popUp.SliderMoved(value)
        onEndDrag: value => look.popUp.SliderReleased(value)

        Accessible.name: speed.text
    }
    ThemedText {
        id: speed

        anchors.horizontalCenter: parent.horizontalCenter
        y: slider.y + slider.height - 2
        text: look.popUp.speed
        font.weight: Font.DemiBold
    }
}

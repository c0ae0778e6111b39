import QtQuick
import Veldrin

PopUpFrame {
    id: look

    required property ColorPickerPopUp popUp

    readonly property real cell: 46
    readonly property real tokenWidth: popUp.hasToken ? 128 : 0

    objectName: "Color Picker Pop Up"
    controller: popUp
    width: tokenWidth + 6 * cell + 24
    height: content.height + 24

    component Swatch: Item {
        id: swatch

        property color color
        property bool chosen: false
        property string name

        signal clicked

        width: look.cell
        height: look.cell

        Rectangle {
            anchors.centerIn: parent
            width: 42
            height: 42
            radius: 21
            color: "transparent"
            border.color: swatch.chosen ? Theme.accent : Theme.line
            border.width: 3
            visible: swatch.chosen || area.containsMouse
        }
        Rectangle {
            anchors.centerIn: parent
            width: 32
            height: 32
            radius: 16
            color: swatch.color
            border.color: swatch.color.a > 0 ? Theme.line : Theme.mute
            border.width: 1
        }
        TouchArea {
            id: area

            anchors.fill: parent
            hoverEnabled: true
            onClicked: swatch.clicked()
        }

        Accessible.role: Accessible.Button
        Accessible.name: name
        Accessible.onPressAction: clicked()
    }
    component Number: InputField {
        property string sign

        height: Theme.touchSize
        leftPadding: 22
        rightPadding: 4
        font.pixelSize: Theme.labelSize
        onActiveFocusChanged: if (activeFocus) Qt.callLater(selectAll) // after the tap has placed the cursor
        onVisibleChanged: if (!visible) focus = false // or the next colour's tap would not select

        ThemedText {
            x: 9
            anchors.verticalCenter: parent.verticalCenter
            text: parent.sign
            size: Theme.labelSize
            color: Theme.mute
        }
    }
    // What a person types stands in a field until the colour is another, or is to be shown again.
    Connections {
        target: look.popUp

        function onHexChanged() {
            [redField.text, greenField.text, blueField.text] = look.popUp.channels;
            hexField.text = look.popUp.hex;
        }
    }

    PlayerPreview {
        x: 12
        anchors.verticalCenter: parent.verticalCenter
        width: look.tokenWidth - 12
        height: 128
        visible: look.popUp.hasToken
        token: look.popUp.token
    }
    Column {
        id: content

        x: 12 + look.tokenWidth
        y: 12
        width: 6 * look.cell

        Grid {
            columns: 6

            Repeater {
                model: [14, 12, 4, 1, 7, 11, 16, 15, 9, 5, 6, 17, 13, 0, 2, 8, 10, 3] // greys first, then by hue

                Swatch {
                    required property int modelData

                    objectName: "Preset Color " + modelData
                    color: look.popUp.presetColors[modelData]
                    chosen: Qt.colorEqual(color, look.popUp.selectedColor)
                    name: color.toString()
                    onClicked: look.popUp.PresetButtonClicked(modelData)
                }
            }
        }
        PushButton {
            objectName: "Null Color Button"
            width: parent.width
            visible: look.popUp.hasBib
            text: QuendaText.Own.noBib
            onClicked: look.popUp.NullColorSelected()
        }
        Item {
            width: parent.width
            height: 76

            Rectangle {
                id: spectrum

                function step(across, down) {
                    const chosen = look.popUp.selectedColor;
                    const within = place => Math.max(0, Math.min(place, 1));
                    look.popUp.SpectrumPressed(within(chosen.hslHue + across), within(1 - chosen.hslLightness + down));
                }

                objectName: "Spectrum"
                activeFocusOnTab: true
                Keys.onLeftPressed: step(-0.03, 0)
                Keys.onRightPressed: step(0.03, 0)
                Keys.onUpPressed: step(0, -0.06)
                Keys.onDownPressed: step(0, 0.06)
                y: 6
                width: parent.width
                height: 64
                radius: Theme.radius
                gradient: Gradient {
                    orientation: Gradient.Horizontal

                    GradientStop { position: 0 / 6; color: "#ff0000" }
                    GradientStop { position: 1 / 6; color: "#ffff00" }
                    GradientStop { position: 2 / 6; color: "#00ff00" }
                    GradientStop { position: 3 / 6; color: "#00ffff" }
                    GradientStop { position: 4 / 6; color: "#0000ff" }
                    GradientStop { position: 5 / 6; color: "#ff00ff" }
                    GradientStop { position: 6 / 6; color: "#ff0000" }
                }

                Rectangle {
                    anchors.fill: parent
                    radius: parent.radius
                    gradient: Gradient {
                        GradientStop { position: 0; color: "#ffffffff" }
                        GradientStop { position: 0.5; color: "#00ffffff" }
                        GradientStop { position: 0.5; color: "#00000000" }
                        GradientStop { position: 1; color: "#ff000000" }
                    }
                }
                Rectangle {
                    readonly property color chosen: look.popUp.selectedColor

                    x: chosen.hslHue * parent.width - width / 2
                    y: (1 - chosen.hslLightness) * parent.height - height / 2
                    width: 18
                    height: 18
                    radius: 9
                    color: chosen
                    border.color: "white"
                    border.width: 3
                    visible: chosen.hslSaturation > 0.99 // others are not in the spectrum

                    Rectangle {
                        anchors.fill: parent
                        anchors.margins: -1
                        radius: 10
                        color: "transparent"
                        border.color: "#80000000"
                    }
                }
                TouchArea {
                    function pick(mouse) {
                        look.popUp.SpectrumPressed(mouse.x / width, mouse.y / height);
                    }
                    anchors.fill: parent
                    preventStealing: true
                    onPressed: mouse => pick(mouse)
                    onPositionChanged: mouse => pick(mouse)
                }
            }
        }
        Row {
            Item {
                width: look.cell
                height: look.cell

                Rectangle {
                    objectName: "Selected Color"
                    anchors.centerIn: parent
                    width: 40
                    height: 40
                    radius: Theme.radius
                    color: look.popUp.selectedColor
                    border.color: Theme.line
                }
            }
            IconButton {
                objectName: "Add Custom Color Button"
                width: look.cell
                height: look.cell
                icon: "plus"
                name: QuendaText.Own.keepColor
                color: look.popUp.settingCustomColor ? Theme.accentInk : Theme.text
                onClicked: look.popUp.AddCustomColorButtonPressed()
            }
            Repeater {
                model: 4

                Swatch {
                    required property int index

                    objectName: "Custom Color " + index
                    color: look.popUp.customColors[index]
                    chosen: look.popUp.settingCustomColor
                    name: QuendaText.Own.ownColor + " " + (index + 1)
                    onClicked: look.popUp.CustomColorPressed(index)
                }
            }
        }
        Item {
            width: parent.width
            height: 6
        }
        Row {
            id: numbers

            function enter() {
                look.popUp.ChannelInputEntered([redField.text, greenField.text, blueField.text]);
            }

            spacing: 6
            LayoutMirroring.enabled: false // R, G, B and # stand in this order in every language
            LayoutMirroring.childrenInherit: true

            component Channel: Number {
                width: 56
                inputMethodHints: Qt.ImhDigitsOnly
                validator: NumberValidator { regularExpression: /[0-9]{0,3}/ }
                onEditingFinished: numbers.enter()
            }
            Channel {
                id: redField

                objectName: "R Input Field"
                sign: "R"
            }
            Channel {
                id: greenField

                objectName: "G Input Field"
                sign: "G"
            }
            Channel {
                id: blueField

                objectName: "B Input Field"
                sign: "B"
            }
            Number {
                id: hexField

                objectName: "Hex Input Field"
                width: content.width - 3 * (56 + 6)
                sign: text[0] === "#" ? "" : "#" // it may come with a colour that was pasted
                validator: NumberValidator { regularExpression: /#?[0-9a-fA-F]{0,6}/ }
                onEditingFinished: look.popUp.HexInputEntered(text.replace("#", ""))
            }
        }
    }
}

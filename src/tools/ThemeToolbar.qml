import QtQuick
import Veldrin

// Puts the interface into colours of one's own. Has the authored ones itself, so that one finds back from white on white.
ToolbarPanel {
    id: look

    required property ThemeToolbar toolbar

    objectName: "Theme Toolbar"
    controller: toolbar
    canDelete: false
    theme: Theme.original
    height: 96

    component Caption: ThemedText {
        anchors.horizontalCenter: parent.horizontalCenter
        size: Theme.labelSize
        color: look.theme.mute
    }
    // Colours that belong together, with a word below them.
    component ColorGroup: Column {
        id: group

        property string text
        property var colors: [] // their places, and what each is for

        anchors.verticalCenter: parent.verticalCenter
        width: Math.max(swatches.width, caption.implicitWidth) + 8

        Row {
            id: swatches

            anchors.horizontalCenter: parent.horizontalCenter

            Repeater {
                model: group.colors

                Item {
                    id: swatch

                    required property var modelData
                    readonly property color color: look.toolbar.themsColorSelection[modelData.place]

                    objectName: "Theme Color " + modelData.place
                    width: Theme.touchSize
                    height: Theme.touchSize

                    Rectangle {
                        anchors.centerIn: parent
                        width: 32
                        height: 32
                        radius: 16
                        color: swatch.color
                        border.color: look.theme.text
                        border.width: 2

                        Icon {
                            anchors.centerIn: parent
                            name: swatch.modelData.isText ? "text" : ""
                            size: 16
                            color: 0.3 * swatch.color.r + 0.6 * swatch.color.g + 0.1 * swatch.color.b > 0.5 ? "black"
                                                                                                         : "white"
                        }
                    }
                    HintArea {
                        anchors.fill: parent
                        hint: swatch.modelData.name
                        onClicked: look.toolbar.OnColorSelectionClicked(swatch.modelData.place)
                    }

                    Accessible.role: Accessible.Button
                    Accessible.name: modelData.name
                    Accessible.onPressAction: look.toolbar.OnColorSelectionClicked(modelData.place)
                }
            }
        }
        Caption {
            id: caption

            text: group.text
        }
    }
    component Switch: Column {
        id: choice

        property string name
        property string text
        property CustomToggle toggle

        anchors.verticalCenter: parent.verticalCenter
        width: Math.max(48, word.implicitWidth) + 12

        ToggleSwitch {
            anchors.horizontalCenter: parent.horizontalCenter
            objectName: choice.name
            toggle: choice.toggle
            name: choice.text
            theme: look.theme
        }
        Caption {
            id: word

            text: choice.text
        }
    }

    Row {
        height: look.height

        ColorGroup {
            text: QuendaText.Own.themeBars
            colors: [{place: 0, name: text}]
        }
        ColorGroup {
            text: QuendaText.Own.themeButtons
            colors: [{place: 1, name: text}, {place: 2, name: QuendaText.Own.themeWords, isText: true}]
        }
        ColorGroup {
            text: QuendaText.Own.themeActive
            colors: [{place: 3, name: text}]
        }
        ColorGroup {
            text: QuendaText.Own.themeTabs
            colors: [{place: 4, name: text}, {place: 5, name: QuendaText.Own.themeTabWords, isText: true}]
        }
        Switch {
            name: "Dark Light Toggle"
            text: QuendaText.Own.lightTheme
            toggle: look.toolbar.darkLightToggle
        }
        Switch {
            name: "Show Tool Tip Toggle"
            text: QuendaText.Own.buttonWords
            toggle: look.toolbar.showToolTipToggle
        }
        Item {
            width: apply.width + 12
            height: parent.height

            PushButton {
                id: apply

                objectName: "Apply Button"
                anchors.centerIn: parent
                width: Math.max(80, implicitWidth - 32)
                text: QuendaText.Own.apply
                primary: true
                theme: look.theme
                onClicked: look.toolbar.OnApplyThemePressed()
            }
        }
        Rectangle {
            anchors.verticalCenter: parent.verticalCenter
            width: 1
            height: 72
            color: look.theme.line
        }
        Repeater {
            model: [QuendaText.Own.themeOriginal, QuendaText.Own.themeFilled, QuendaText.Own.themeFlat,
                    QuendaText.Own.themeIcons]

            Item {
                id: preset

                required property int index
                required property string modelData
                readonly property var colors: look.toolbar.presets[index]

                objectName: "Preset " + index
                width: 92
                height: look.height

                Rectangle {
                    anchors.horizontalCenter: parent.horizontalCenter
                    y: 10
                    width: 80
                    height: 56
                    radius: Theme.radius
                    color: preset.colors.surface
                    border.color: area.containsMouse ? look.theme.text : preset.colors.line

                    Row {
                        anchors.centerIn: parent
                        spacing: 2

                        Repeater {
                            model: 3

                            Rectangle {
                                id: button

                                required property int index
                                readonly property color tint: index ? preset.colors.foreground : preset.colors.activeForeground

                                width: 22
                                height: 36
                                radius: 4
                                color: index ? "transparent" : preset.colors.activeGround

                                Column {
                                    anchors.centerIn: parent
                                    spacing: 4

                                    Rectangle {
                                        anchors.horizontalCenter: parent.horizontalCenter
                                        width: 12
                                        height: 12
                                        radius: 6
                                        color: button.tint
                                    }
                                    Rectangle {
                                        visible: preset.colors.hasText
                                        width: 16
                                        height: 3
                                        color: button.tint
                                    }
                                }
                            }
                        }
                    }
                }
                Caption {
                    y: 70
                    text: preset.modelData
                }
                TouchArea {
                    id: area

                    anchors.fill: parent
                    hoverEnabled: true
                    onClicked: look.toolbar.OnPresetSelected(preset.index)
                }

                Accessible.role: Accessible.Button
                Accessible.name: modelData
                Accessible.onPressAction: look.toolbar.OnPresetSelected(index)
            }
        }
    }
}

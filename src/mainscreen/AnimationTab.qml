import QtQuick
import Veldrin

// The key frames of an animated board, and below them what plays and edits them. The 3D view only plays them.
Column {
    id: page

    required property FrameControls tab
    readonly property AnimationTabController editor: tab as AnimationTabController
    readonly property real frameWidth: 52

    width: tab.frameButtons.length * frameWidth // with few key frames, too: nothing moves below the finger that adds more

    component Control: BarButton {
        height: 48
    }

    Row {
        anchors.left: parent.left
        height: 48

        Repeater {
            model: page.tab.frameButtons

            BarButton {
                required property var modelData
                readonly property FrameButton frame: modelData

                objectName: "Frame " + (frame.frameNumber + 1)
                visible: frame.frameNumber < page.tab.numberOfFrames
                width: page.frameWidth
                height: 48
                button: frame
                name: QuendaText.FRAME_LABEL + " " + (frame.frameNumber + 1)

                ThemedText {
                    anchors.centerIn: parent
                    text: parent.frame.frameNumber + 1
                    color: parent.foreground
                    font.weight: parent.frame.isActive ? Font.DemiBold : Font.Normal
                }
            }
        }
        ThemedText {
            visible: page.editor && page.tab.numberOfFrames === 1
            leftPadding: QuendaText.isRightToLeft ? 0 : 12
            rightPadding: QuendaText.isRightToLeft ? 12 : 0
            width: page.width - page.frameWidth
            height: 48
            verticalAlignment: Text.AlignVCenter
            text: QuendaText.Own.animationHint
            color: Theme.mute
            wrapMode: Text.WordWrap
        }
    }
    Item {
        width: page.width
        height: controls.height

        Row {
            id: controls

            anchors.left: parent.left

            Control {
                objectName: "Play Button"
                width: 104
                button: page.tab.playButton
                icon: page.tab.isRunning ? "pause" : "play"
                name: page.tab.isRunning ? QuendaText.Own.pause : QuendaText.Own.play
            }
            Control {
                objectName: "Stop Button"
                button: page.tab.stopButton
                icon: "stop"
                name: QuendaText.Own.stop
            }
            Control {
                objectName: "Previous Frame Button"
                width: 52
                button: page.tab.previousFrameButton
                icon: QuendaText.isRightToLeft ? "next" : "previous"
                name: QuendaText.Own.previousKeyFrame
            }
            Control {
                objectName: "Next Frame Button"
                width: 52
                button: page.tab.nextFrameButton
                icon: QuendaText.isRightToLeft ? "previous" : "next"
                name: QuendaText.Own.nextKeyFrame
            }
            Loader {
                active: page.editor
                sourceComponent: Row {
                    leftPadding: QuendaText.isRightToLeft ? 0 : 12
                    rightPadding: QuendaText.isRightToLeft ? 12 : 0

                    Control {
                        objectName: "Add Frame Button"
                        width: 52
                        button: page.editor.addFrameButton
                        icon: "plus"
                        name: QuendaText.Own.addKeyFrame
                    }
                    Control {
                        objectName: "Delete Frame Button"
                        width: 52
                        button: page.editor.deleteButton
                        icon: "bin"
                        foreground: Qt.alpha(Theme.danger, button.isInteractable ? 1 : 0.4)
                        name: QuendaText.Own.deleteKeyFrame
                    }
                }
            }
            Item {
                width: 12
                height: 48
            }
            Control {
                objectName: "Speed Button"
                width: 68
                button: page.tab.speedButton
                name: QuendaText.SPEED_LABEL

                ThemedText {
                    anchors.centerIn: parent
                    text: page.tab.speed
                    color: parent.foreground
                    font.weight: Font.DemiBold
                }
            }
        }
        ThemedText {
            objectName: "Frame Label"
            anchors.left: controls.right
            anchors.right: parent.right
            leftPadding: QuendaText.isRightToLeft ? 0 : 12
            rightPadding: QuendaText.isRightToLeft ? 12 : 0
            height: parent.height
            verticalAlignment: Text.AlignVCenter
            elide: Text.ElideRight
            text: page.tab.frameLabel
        }
    }
}

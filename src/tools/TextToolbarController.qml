import QtQuick
import Veldrin

// The toolbar of a text. Until there is one, it says how to place it.
ToolbarPanel {
    id: panel

    required property TextToolbarController toolbar

    controller: toolbar
    canDelete: toolbar.hasText

    component Tool: BarButton {
        height: 48
    }

    ThemedText {
        height: 48
        verticalAlignment: Text.AlignVCenter
        rightPadding: 16
        leftPadding: rightPadding
        visible: !panel.toolbar.hasText
        text: QuendaText.Own.tapToWrite
    }
    Row {
        visible: panel.toolbar.hasText

        Tool {
            objectName: "Edit Button"
            button: panel.toolbar.editButton
            icon: "pencil"
            name: QuendaText.Own.editText
        }
        BarGap {
            height: 48
        }
        Tool {
            id: fontColor

            objectName: "Font Color Button"
            button: panel.toolbar.fontColorButton
            name: QuendaText.Own.fontColor

            Icon {
                anchors.horizontalCenter: parent.horizontalCenter
                y: 8
                size: 22
                name: "text"
                color: fontColor.foreground
            }
            Rectangle {
                anchors.horizontalCenter: parent.horizontalCenter
                y: 32
                width: 26
                height: 8
                radius: 3
                color: panel.toolbar.fontColor
                border.color: Theme.mute
            }
        }
        Tool {
            objectName: "Background Toggle"
            button: panel.toolbar.backgroundToggle
            quiet: true
            icon: "text-ground"
            name: QuendaText.Own.textBackground
        }
        Tool {
            objectName: "Background Color Button"
            button: panel.toolbar.backgroundColorButton
            name: QuendaText.Own.backgroundColor

            Rectangle {
                anchors.centerIn: parent
                width: 28
                height: 28
                radius: 6
                color: panel.toolbar.backgroundColor
                border.color: Theme.mute
                border.width: 2
                opacity: panel.toolbar.backgroundToggle.isActive ? 1 : 0.3
            }
        }
        BarGap {
            height: 48
        }
        Tool {
            objectName: "Size Down Button"
            button: panel.toolbar.sizeDownButton
            icon: "text-smaller"
            name: QuendaText.Own.smallerText
        }
        Tool {
            objectName: "Size Up Button"
            button: panel.toolbar.sizeUpButton
            icon: "text-larger"
            name: QuendaText.Own.largerText
        }
        Tool {
            objectName: "Rotate Button"
            button: panel.toolbar.rotateButton
            icon: "rotate"
            name: QuendaText.Tutorial3D.ROTATE_LABEL
        }
        BarGap {
            height: 48
        }
        Tool {
            objectName: "Pin Toggle"
            visible: panel.toolbar.canBePinned
            button: panel.toolbar.pinToggle
            quiet: true
            icon: "pin"
            name: QuendaText.Own.pin
        }
        Tool {
            objectName: "Lock Toggle"
            button: panel.toolbar.lockToggle
            quiet: true
            icon: "lock"
            name: QuendaText.Own.lock
        }
    }
}

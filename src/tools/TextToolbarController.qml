import QtQuick
import Veldrin

// The toolbar of a text. Until there is one, it says how to place it.
ToolbarPanel {
    id: look

    required property TextToolbarController toolbar

    objectName: "Text Toolbar"
    controller: toolbar
    canDelete: toolbar.hasText

    component Tool: BarButton {
        height: 48
        inRow: true
    }

    ThemedText {
        height: 48
        verticalAlignment: Text.AlignVCenter
        rightPadding: 16
        leftPadding: rightPadding
        visible: !look.toolbar.hasText
        text: QuendaText.Own.tapToWrite
    }
    Row {
        visible: look.toolbar.hasText

        Tool {
            objectName: "Edit Button"
            button: look.toolbar.editButton
            icon: "pencil"
            text: QuendaText.EDIT_LABEL
        }
        Tool {
            id: fontColor

            objectName: "Font Color Button"
            button: look.toolbar.fontColorButton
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
                color: look.toolbar.fontColor
                border.color: Theme.mute
            }
        }
        Tool {
            objectName: "Background Toggle"
            button: look.toolbar.backgroundToggle
            quiet: true
            icon: "text-ground"
            text: QuendaText.Own.textBackground
        }
        Tool {
            objectName: "Background Color Button"
            button: look.toolbar.backgroundColorButton
            name: QuendaText.Own.backgroundColor

            Rectangle {
                anchors.centerIn: parent
                width: 28
                height: 28
                radius: 6
                color: look.toolbar.backgroundColor
                border.color: Theme.mute
                border.width: 2
                opacity: look.toolbar.backgroundToggle.isActive ? 1 : 0.3
            }
        }
        Tool {
            objectName: "Size Down Button"
            button: look.toolbar.sizeDownButton
            icon: "minus"
            name: QuendaText.Own.smaller
        }
        Tool {
            objectName: "Size Up Button"
            button: look.toolbar.sizeUpButton
            icon: "plus"
            name: QuendaText.Own.larger
        }
        Tool {
            objectName: "Rotate Button"
            button: look.toolbar.rotateButton
            icon: "rotate"
            name: QuendaText.Own.turn
        }
        Tool {
            objectName: "Pin Toggle"
            visible: look.toolbar.canBePinned
            button: look.toolbar.pinToggle
            quiet: true
            icon: "pin"
            name: QuendaText.Own.pin
        }
        Tool {
            objectName: "Shows In 3D Toggle"
            button: look.toolbar.showsIn3DToggle
            quiet: true
            icon: "view-3d"
            name: QuendaText.Own.showIn3D
        }
        Tool {
            objectName: "Lock Toggle"
            button: look.toolbar.lockToggle
            quiet: true
            icon: "lock"
            text: QuendaText.Own.lock
        }
    }
}

import QtQuick
import Veldrin

ToolbarPanel {
    id: look

    required property ItemToolbar toolbar

    objectName: "Item Toolbar"
    controller: toolbar

    component Tool: BarButton {
        height: 48
        inRow: true
    }

    PictureView {
        width: 44
        height: 32
        y: 8
        visible: !isEmpty
        picture: look.toolbar.itemImage
    }
    Tool {
        objectName: "Color Selection"
        visible: look.toolbar.canChangeColor
        button: look.toolbar.colorSelection
        name: QuendaText.COLOR_LABEL

        Rectangle {
            anchors.centerIn: parent
            width: 28
            height: 28
            radius: 14
            color: look.toolbar.commonColor
            border.color: Theme.text
            border.width: 2
        }
    }
    Tool {
        objectName: "Scale Down Button"
        visible: look.toolbar.canScale
        button: look.toolbar.scaleDownButton
        icon: "minus"
        name: QuendaText.Own.smaller
    }
    Tool {
        objectName: "Scale Up Button"
        visible: look.toolbar.canScale
        button: look.toolbar.scaleUpButton
        icon: "plus"
        name: QuendaText.Own.larger
    }
    Tool {
        objectName: "Rotation Button"
        visible: look.toolbar.canRotate
        button: look.toolbar.rotationButton
        icon: "rotate"
        name: QuendaText.Own.turn
    }
    Tool {
        objectName: "Copy Button"
        visible: look.toolbar.canCopy
        button: look.toolbar.copyButton
        icon: "copy"
        text: QuendaText.Own.copy
    }
    Tool {
        objectName: "Align Button"
        visible: look.toolbar.hasGroups
        button: look.toolbar.alignButton
        icon: "edge-left"
        text: QuendaText.Own.align
    }
    Tool {
        objectName: "Show In 3D Toggle"
        visible: look.toolbar.canShowIn3D
        quiet: true
        button: look.toolbar.showIn3DToggle
        icon: "view-3d"
        name: QuendaText.Own.showIn3D
    }
    Tool {
        objectName: "Lock Toggle"
        visible: look.toolbar.canLock
        quiet: true
        button: look.toolbar.lockToggle
        icon: "lock"
        text: QuendaText.Own.lock
    }
    Tool {
        objectName: "Select Button"
        quiet: true
        button: look.toolbar.selectButton
        icon: "select-more"
        text: QuendaText.Own.selectMore
    }
}

import QtQuick
import Veldrin

// What all toolbars have in common: one row right above the bar, which makes way to the top edge when something selected
// lies there, and for every drag. It closes at its start, and deletes at its end, apart from the rest. A toolbar's look
// is one of these:
//
//     ToolbarPanel {
//         required property ItemToolbar toolbar
//         controller: toolbar
//         BarButton { height: 48; … }
//     }
Panel {
    id: panel

    required property ToolbarController toolbars
    required property Overlay controller
    property bool canDelete: true
    property var theme: Theme // whose colours it has
    default property alias controls: content.data

    readonly property real restingY: parent.height - 112 - height // of the bar's 108

    anchors.horizontalCenter: parent.horizontalCenter
    y: toolbars.selectionEnd > restingY ? 8 : restingY
    width: row.width + 4
    height: 48
    color: theme.surface
    visible: controller.isShown && !toolbars.isDragging
    enabled: visible // or a hidden one would go on taking keys
    onVisibleChanged: if (visible) appearing.restart()

    Row {
        id: row

        x: 2

        IconButton {
            objectName: "Close Button"
            height: panel.height
            theme: panel.theme
            icon: "close"
            name: QuendaText.Own.close
            onClicked: panel.toolbars.CloseOpenToolbar()
        }
        Row {
            id: content
        }
        BarGap {
            height: 48
            visible: panel.canDelete
        }
        BarButton {
            objectName: "Delete Button"
            height: 48
            visible: panel.canDelete
            button: panel.toolbars.deleteButton
            icon: "bin"
            foreground: Qt.alpha(Theme.danger, button.isInteractable ? 1 : 0.4)
            name: QuendaText.DELETE_LABEL
        }
    }
    NumberAnimation on opacity {
        id: appearing

        from: 0
        to: 1
        duration: Theme.motion
        easing.type: Easing.OutCubic
    }
}

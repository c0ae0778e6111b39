import QtQuick
import Veldrin

// The ground of a tool that stands beside the 3D view. It stays when it closes for one object and opens for the next.
Panel {
    id: panel

    required property DefaultDialogController controller
    property bool isShown: controller.isShown

    y: parent.height - 112 - height // of the bar's 108
    z: controller.level
    enabled: isShown
    opacity: isShown ? 1 : 0
    visible: opacity > 0

    Behavior on opacity {
        NumberAnimation { duration: Theme.motion; easing.type: Easing.OutCubic }
    }
}

import QtQuick
import Veldrin

// The ground of a tool that stands beside the 3D view. It stays when it closes for one object and opens for the next.
Panel {
    id: panel

    required property DefaultDialogController controller
    property bool isShown: controller.isShown
    default property alias inside: keys.inside

    y: parent.height - 112 - height // of the bar's 108
    z: controller.level
    enabled: isShown
    opacity: isShown ? 1 : 0
    visible: opacity > 0
    onIsShownChanged: if (isShown) keys.takeKeys()
    Component.onCompleted: if (isShown) keys.takeKeys()

    Behavior on opacity {
        NumberAnimation { duration: Theme.motion; easing.type: Easing.OutCubic }
    }
    KeyScope {
        id: keys

        anchors.fill: parent
    }
}

import QtQuick
import Veldrin

// Shows the open dialogs, each over the ones that were open before, and dims what lies behind the one on top.
OverlayLayer {
    id: layer

    required property DialogStack dialogs

    Connections {
        target: layer.dialogs

        function onOpened(dialog, name) {
            const isNew = !layer.looks[name];
            const look = layer.lookOf(name, {dialog: dialog});
            if (isNew)
                look.visibleChanged.connect(() => {
                    if (!look.visible && closingClick) // not when the window goes
                        closingClick.LeaveOutSecond();
                });
        }
    }
    ClosingClick {
        id: closingClick
    }
    FocusRing {}
    Rectangle {
        objectName: "smokescreen"
        anchors.fill: parent
        z: layer.dialogs.smokescreenLevel - 0.5
        color: "black"
        opacity: layer.dialogs.dimsBoard ? 0.5 : 0
        visible: opacity > 0 || layer.dialogs.smokescreenLevel >= 0 // keeps taps off from the start

        Behavior on opacity {
            NumberAnimation { duration: Theme.motion }
        }

        Shield {
            enabled: layer.dialogs.smokescreenLevel >= 0
        }
    }
}

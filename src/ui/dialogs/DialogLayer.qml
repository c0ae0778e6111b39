import QtQuick
import Veldrin

// Shows the open dialogs, each over the ones that were open before, and dims what lies behind the one on top. The look
// of a dialog is loaded when it first opens and stays.
Item {
    id: layer

    required property DialogController dialogs
    property var looks: ({})

    LayoutMirroring.enabled: QuendaText.isRightToLeft
    LayoutMirroring.childrenInherit: true

    Connections {
        target: layer.dialogs

        function onOpened(dialog, name) {
            if (!layer.looks[name])
                layer.looks[name] = layer.load(name, dialog);
        }
    }
    function load(name, dialog) {
        const look = Qt.createComponent(name + ".qml");
        if (look.status !== Component.Ready)
            console.error(look.errorString());
        return look.createObject(layer, {dialog: dialog});
    }

    Rectangle {
        objectName: "smokescreen"
        anchors.fill: parent
        z: layer.dialogs.smokescreenLevel - 0.5
        color: "black"
        opacity: layer.dialogs.smokescreenLevel >= 0 ? 0.5 : 0
        visible: opacity > 0 || layer.dialogs.smokescreenLevel >= 0 // keeps taps off from the start

        Behavior on opacity {
            NumberAnimation { duration: Theme.motion }
        }

        MouseArea {
            anchors.fill: parent
            enabled: layer.dialogs.smokescreenLevel >= 0
            acceptedButtons: Qt.AllButtons
            hoverEnabled: true
            onWheel: wheel => wheel.accepted = true
        }
    }
}

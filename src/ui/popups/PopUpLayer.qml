import QtQuick
import Veldrin

// Shows the open pop-ups over a layer that catches the clicks beside them. The look of a pop-up is loaded when it first
// opens and stays.
Item {
    id: layer

    required property PopUpController popUps
    property var looks: ({})

    LayoutMirroring.enabled: QuendaText.isRightToLeft
    LayoutMirroring.childrenInherit: true

    Connections {
        target: layer.popUps

        function onOpened(popUp, name) {
            if (!layer.looks[name])
                layer.looks[name] = layer.load(name, popUp);
            blocker.popUp = layer.looks[name];
        }
    }
    function load(name, popUp) {
        const look = Qt.createComponent(name + ".qml");
        if (look.status !== Component.Ready)
            console.error(look.errorString());
        return look.createObject(layer, {popUp: popUp});
    }

    UIElementClickThrough {
        id: blocker

        objectName: "clickBlocker"
        anchors.fill: parent
        visible: layer.popUps.isOpen
        letEventsGoThrough: layer.popUps.letEventsGoThrough
        onClicked: layer.popUps.OnClickClosePopuUpEvent()
    }
}

import QtQuick
import Veldrin

// Shows the open pop-ups over a layer that catches the clicks beside them.
OverlayLayer {
    id: layer

    required property PopUpController popUps

    Connections {
        target: layer.popUps

        function onOpened(popUp, name) {
            blocker.popUp = layer.lookOf(name, {popUp: popUp});
        }
    }
    UIElementClickThrough {
        id: blocker

        objectName: "clickBlocker"
        anchors.fill: parent
        z: popUp ? popUp.z - 0.5 : 0 // over those below the one on top
        visible: layer.popUps.isOpen
        letEventsGoThrough: layer.popUps.letEventsGoThrough
        onClicked: layer.popUps.OnClickClosePopuUpEvent()
        onDragged: from => layer.popUps.DragBesidePopUp(from)
    }
}

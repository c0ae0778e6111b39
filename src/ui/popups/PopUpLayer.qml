import QtQuick
import Veldrin

// Shows the open pop-ups over a layer that catches the clicks beside them, all between the dialogs that were open
// before and those that came later.
OverlayLayer {
    id: layer

    required property PopUpStack popUps
    required property DialogStack dialogs
    property PopUpFrame look: null

    Connections {
        target: layer.popUps

        function onOpened(popUp, name) {
            layer.look = layer.lookOf(name, {popUp: popUp, dialogs: layer.dialogs});
            if (!layer.popUps.letEventsGoThrough)
                closingClick.LeaveOutSecond();
        }
    }
    ClosingClick {
        id: closingClick
    }
    UIElementClickThrough {
        id: blocker

        objectName: "clickBlocker"
        parent: layer.place
        anchors.fill: parent
        z: layer.look ? layer.look.z - 0.005 : 0
        visible: layer.popUps.isOpen
        enabled: layer.look && !layer.look.isCovered // a dialog over them is no click beside them
        popUp: layer.look
        letEventsGoThrough: layer.popUps.letEventsGoThrough
        onClicked: layer.popUps.OnClickClosePopuUpEvent()
        onDragged: from => layer.popUps.DragBesidePopUp(from)
    }
}

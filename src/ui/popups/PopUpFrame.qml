import QtQuick
import Veldrin

// What all pop-ups have in common: a panel beside what opened it, with an arrow that points there. A pop-up's look is
// one of these:
//
//     PopUpFrame {
//         required property ItemsPopUp popUp
//         controller: popUp
//         width: 214; height: 380
//         …
//     }
Panel {
    id: frame

    required property PopUp controller
    required property DialogStack dialogs
    /// Without it the pop-up stands above or below its opener, wherever there is more room.
    property bool beside: false
    property bool pointing: hasOpener // with an arrow
    property Item keysBefore: null

    readonly property bool isCovered: dialogs.smokescreenLevel >= controller.dialogsBelow // by a dialog
    readonly property rect opener: controller.opener
    readonly property bool hasOpener: opener.width > 0
    readonly property bool after: beside ? opener.x + opener.width + gap + width < parent.width
                                         : opener.y < parent.height - opener.y - opener.height
    readonly property real gap: 14

    /// From a dialog below it, or Escape would leave a field there.
    function takeKeys() {
        keysBefore = controller.dialogsBelow ? Window.activeFocusItem : null;
        if (keysBefore)
            forceActiveFocus();
    }
    function within(place, size, room) {
        return Math.max(8, Math.min(place, room - size - 8)); // as far from the edge as the bar
    }

    x: !hasOpener ? (parent.width - width) / 2
     : !beside ? within(opener.x + opener.width / 2 - width / 2, width, parent.width)
     : within(after ? opener.x + opener.width + gap : opener.x - width - gap, width, parent.width)
    y: !hasOpener ? (parent.height - height) / 2
     : beside ? within(opener.y + opener.height / 2 - height / 2, height, parent.height)
     : within(after ? opener.y + opener.height + gap : opener.y - height - gap, height, parent.height)
    z: controller.dialogsBelow - 0.9 + controller.level / 100 // below the smokescreen of the next dialog
    visible: controller.isShown
    enabled: visible && !isCovered // or a hidden one would go on taking keys
    onVisibleChanged: {
        if (visible) {
            appearing.restart();
            takeKeys();
        } else if (keysBefore) {
            keysBefore.forceActiveFocus(); // the dialog goes on
        }
    }

    Component.onCompleted: if (visible) takeKeys() // opened for the first time

    Connections {
        target: frame.parent

        function onWidthChanged() {
            Qt.callLater(frame.controller.FollowOpener); // when the window is laid out
        }
        function onHeightChanged() {
            Qt.callLater(frame.controller.FollowOpener);
        }
    }
    Rectangle {
        readonly property real along: frame.beside ? frame.opener.y + frame.opener.height / 2 - frame.y
                                                   : frame.opener.x + frame.opener.width / 2 - frame.x
        readonly property real edge: frame.after ? 0 : frame.beside ? frame.width : frame.height

        z: -1
        x: (frame.beside ? edge : Math.max(20, Math.min(along, frame.width - 20))) - width / 2
        y: (frame.beside ? Math.max(20, Math.min(along, frame.height - 20)) : edge) - height / 2
        width: 14
        height: 14
        rotation: 45
        color: frame.color
        visible: frame.pointing
    }
    NumberAnimation on opacity {
        id: appearing

        from: 0
        to: 1
        duration: Theme.motion
        easing.type: Easing.OutCubic
    }
}

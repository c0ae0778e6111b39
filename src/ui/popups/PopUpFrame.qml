import QtQuick
import Veldrin

// What all pop-ups have in common: a panel above or below what opened it, with an arrow that points there. A pop-up's
// look is one of these:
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
    property bool pointing: hasOpener // with an arrow
    default property alias inside: keys.inside
    property Item keysBefore: null

    readonly property bool isCovered: dialogs.smokescreenLevel >= controller.dialogsBelow // by a dialog
    readonly property rect opener: controller.opener
    readonly property bool hasOpener: opener.width > 0
    readonly property bool hasMoreRoomBelow: opener.y < parent.height - opener.y - opener.height
    property bool below: hasMoreRoomBelow
    readonly property real gap: 14
    readonly property real zoom: Theme.Zoom(Qt.size(parent.width, parent.height), width)
    readonly property real shownWidth: width * zoom
    readonly property real shownHeight: height * zoom

    function within(place, size, room) {
        return Math.max(8, Math.min(place, room - size - 8)); // as far from the edge as the bar
    }

    scale: zoom
    transformOrigin: Item.TopLeft
    x: !hasOpener ? (parent.width - shownWidth) / 2
     : within(opener.x + opener.width / 2 - shownWidth / 2, shownWidth, parent.width)
    y: !hasOpener ? (parent.height - shownHeight) / 2
     : within(below ? opener.y + opener.height + gap : opener.y - shownHeight - gap, shownHeight, parent.height)
    // Lighter than a dialog below it, as dark ones show no shadow.
    color: controller.dialogsBelow > 0 ? Qt.tint(Theme.surface, Qt.rgba(1, 1, 1, 0.08)) : Theme.surface
    z: controller.dialogsBelow - 0.9 + controller.level / 100 // below the smokescreen of the next dialog
    visible: controller.isShown
    enabled: visible && !isCovered // or a hidden one would go on taking keys
    onVisibleChanged: {
        if (visible) {
            appearing.restart();
            takeKeys();
        } else if (keysBefore) {
            keysBefore.forceActiveFocus(); // a dialog goes on
        }
    }
    Component.onCompleted: if (visible) takeKeys() // opened for the first time

    function takeKeys() {
        keysBefore = Window.activeFocusItem;
        keys.takeKeys();
    }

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
        readonly property real along: (frame.opener.x + frame.opener.width / 2 - frame.x) / frame.zoom

        z: -1
        x: Math.max(20, Math.min(along, frame.width - 20)) - width / 2
        y: (frame.below ? 0 : frame.height) - height / 2
        width: 14
        height: 14
        rotation: 45
        color: frame.color
        visible: frame.pointing
    }
    KeyScope {
        id: keys

        anchors.fill: parent
    }
    NumberAnimation on opacity {
        id: appearing

        from: 0
        to: 1
        duration: Theme.motion
        easing.type: Easing.OutCubic
    }
}

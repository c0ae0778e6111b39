import QtQuick
import Veldrin

// What all dialogs have in common: a panel in the middle of the screen with a title, the dialog's own content below it
// and its buttons at the end. A dialog's look is one of these:
//
//     DialogFrame {
//         required property NotesDialog dialog
//         controller: dialog
//         title: QuendaText.NOTES_LABEL
//         … // a column of things, each as wide as the column
//     }
KeyScope {
    id: frame

    required property DefaultDialogController controller
    property string title
    property string subject // whose name follows it, in whatever script
    property real contentWidth: 452
    property bool low: false // at the lower edge, where it leaves the board in sight
    readonly property real gap: low ? 16 : 24
    property bool closable: false // a cross beside the title that cancels
    property string okText: QuendaText.OK_LABEL // empty: no such button
    property string cancelText: QuendaText.CANCEL_LABEL
    property bool okEnabled: true
    property alias buttons: buttons.data // more of them, after these two
    property alias sideButtons: sideButtons.data // at the other end, for what leads elsewhere
    property alias titleItem: titleText
    property int helpTopic: -1           // QuickHelpController.PITCH: a button beside the title explains it
    property bool isWrittenIn: false     // the Escape key first leaves a field, as so much would go with the dialog
    default property alias content: content.data

    /// Words are longer in some languages: a panel is never narrower than its buttons.
    readonly property real innerWidth: Math.max(contentWidth, buttons.width)
    readonly property real zoom: low ? 1 : Theme.Zoom(Qt.size(parent.width, parent.height), innerWidth + 48)

    width: parent.width / zoom
    height: parent.height / zoom
    scale: zoom
    transformOrigin: Item.TopLeft
    z: controller.level
    visible: controller.isShown
    enabled: visible // or a hidden one would go on taking keys
    onVisibleChanged: if (visible) {
        scroll.contentY = 0;
        appearing.restart();
    }
    onReturned: accept()
    Keys.onEscapePressed: event => {
        const item = Window.activeFocusItem;
        event.accepted = isWrittenIn && (item instanceof TextInput || item instanceof TextEdit)
                         && (item !== firstFocus || item.canUndo); // nobody wrote there yet
        if (event.accepted)
            leaveField();
    }

    /// What a screen keyboard leaves of the window, and of that how much the content may have without scrolling.
    readonly property real room: {
        const keyboard = Qt.inputMethod.keyboardRectangle;
        return Qt.inputMethod.visible && keyboard.height ? Math.min(height, mapFromItem(null, 0, keyboard.y).y) : height;
    }
    readonly property real contentRoom: room - 24 - heading.height - footer.height - gap

    readonly property bool isOnTop: visible && controller.isOnTop
    onIsOnTopChanged: if (isOnTop) takeKeys()
    Component.onCompleted: if (isOnTop) takeKeys()

    function accept() {
        const primary = Array.from(buttons.children).find(button => button.primary && button.visible && button.enabled);
        if (primary)
            primary.clicked();
    }

    Panel {
        id: panel

        anchors.horizontalCenter: parent.horizontalCenter
        y: frame.low ? frame.room - height - 8 : (frame.room - height) / 2
        width: frame.innerWidth + 48
        height: heading.height + Math.min(content.height, frame.contentRoom) + footer.height + frame.gap

        Item {
            id: heading

            x: 24
            width: frame.innerWidth
            height: frame.title || frame.closable ? 64 : frame.gap

            ThemedText {
                id: titleText

                anchors.left: parent.left
                anchors.right: signs.left
                anchors.verticalCenter: parent.verticalCenter
                horizontalAlignment: Text.AlignLeft // the right in some languages, even for Latin names
                text: frame.title + (frame.subject ? ": \u2068%1\u2069".arg(frame.subject) : "")
                size: Theme.titleSize
                font.weight: Font.DemiBold
                elide: Text.ElideRight
            }
            Row {
                id: signs

                anchors.right: parent.right
                anchors.rightMargin: width ? -12 : 0
                anchors.verticalCenter: parent.verticalCenter

                HelpButton {
                    topic: frame.helpTopic
                }
                IconButton {
                    objectName: "Close Button"
                    visible: frame.closable
                    icon: "close"
                    name: frame.cancelText || QuendaText.Own.close
                    onClicked: frame.controller.CancelButtonClicked()
                }
            }
        }
        Flickable {
            id: scroll

            x: 24
            y: heading.height
            width: frame.innerWidth
            height: parent.height - heading.height - footer.height - frame.gap
            contentHeight: content.height
            interactive: contentHeight > height
            boundsBehavior: Flickable.StopAtBounds
            clip: interactive
            onHeightChanged: Qt.callLater(showKeysItem)

            readonly property Item keysItem: Window.activeFocusItem
            onKeysItemChanged: Qt.callLater(showKeysItem)

            /// What one types into stays in sight.
            function showKeysItem() {
                let part = keysItem;
                while (part && part !== content)
                    part = part.parent;
                if (!part || !interactive)
                    return;
                const top = keysItem.mapToItem(content, 0, 0).y - 28; // with the label above it
                const end = keysItem.mapToItem(content, 0, keysItem.height).y + 8;
                const place = Math.min(top, Math.max(contentY, end - height));
                contentY = Math.max(0, Math.min(place, contentHeight - height));
            }

            Column {
                id: content

                width: frame.innerWidth
            }
        }
        Item {
            id: footer

            readonly property bool needsTwoLines: sideButtons.width > 0 && sideButtons.width + 16 + buttons.width > width

            anchors.bottom: parent.bottom
            anchors.bottomMargin: frame.gap
            x: 24
            width: frame.innerWidth
            height: (buttons.visibleChildren.length + sideButtons.visibleChildren.length ? Theme.touchSize + frame.gap : 0)
                    + (needsTwoLines ? Theme.touchSize + 12 : 0)

            Row {
                id: sideButtons

                anchors.left: parent.left
                anchors.bottom: parent.bottom
                anchors.bottomMargin: footer.needsTwoLines ? Theme.touchSize + 12 : 0
                spacing: 16
            }
            Row {
                id: buttons

                anchors.right: parent.right
                anchors.bottom: parent.bottom
                spacing: 16

                PushButton {
                    objectName: "Cancel Button"
                    visible: frame.cancelText
                    text: frame.cancelText
                    onClicked: frame.controller.CancelButtonClicked()
                }
                PushButton {
                    objectName: "Ok Button"
                    visible: frame.okText
                    text: frame.okText
                    primary: true
                    enabled: frame.okEnabled
                    onClicked: frame.controller.OkButtonClicked()
                }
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
}

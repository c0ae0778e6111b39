import QtQuick
import Veldrin

// The boards of one kind, side by side, with a button that adds one.
Item {
    id: look

    required property BoardsScrollController strip
    property string title
    property string addName
    property string emptyText
    readonly property real itemsWidth: list.count * list.itemWidth

    function show() {
        list.show(look.strip.SelectedItemIndex());
    }

    height: list.y + list.height
    z: list.isCarrying ? 1 : 0

    Row {
        anchors.left: parent.left
        spacing: 16

        ThemedText {
            anchors.verticalCenter: parent.verticalCenter
            text: look.title
            font.weight: Font.DemiBold
        }
        PushButton {
            objectName: look.addName
            icon: "plus"
            text: QuendaText.ADD_LABEL
            onClicked: look.strip.AddBoardButtonClicked()
        }
    }
    ThemedText {
        anchors.centerIn: list
        width: Math.min(640, list.width)
        visible: !list.count
        horizontalAlignment: Text.AlignHCenter
        wrapMode: Text.Wrap
        lineHeight: 1.2
        text: look.emptyText
        color: Theme.mute
    }
    DraggableScrollRect {
        id: list

        x: -6 // half the gap between two boards
        y: Theme.touchSize + 8
        width: parent.width + 12
        height: 148 + 4 + Theme.touchSize + 16
        itemWidth: 249 // four in the narrowest window
        model: look.strip
        onBoardOrderChanged: (from, to) => look.strip.ItemsChangedPlace(from, to)
        delegate: BoardScrollItem {
            scroll: list
            strip: look.strip
        }
    }
}

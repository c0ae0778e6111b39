import QtQuick
import Veldrin

// A board in its strip: its picture puts it on show, its name can be changed, and beside that stands what else can be
// done with it.
DraggableScrollItem {
    id: tile

    required property BoardsScrollController strip
    required property var model
    readonly property bool isShown: model.isShown
    readonly property string boardName: model.name

    Item {
        x: 6
        width: parent.width - 12
        height: parent.height

        PictureView {
            id: picture

            objectName: "Board " + tile.boardName
            width: parent.width
            height: width * 0.625
            picture: tile.model.thumbnail

            Rectangle {
                anchors.fill: parent
                radius: Theme.radius
                color: picture.isEmpty ? Theme.box : "transparent"
                border.color: tile.isShown ? Theme.accent : Theme.line
                border.width: tile.isShown ? 4 : 1
            }
            CarryArea {
                item: tile
                onTapped: tile.strip.ItemSelected(tile.index)
            }

            Accessible.role: Accessible.Button
            Accessible.name: tile.boardName
            Accessible.onPressAction: tile.strip.ItemSelected(tile.index)
        }
        IconButton { // on the picture's margin, where it takes no room from the name
            objectName: "Mirror Button " + tile.boardName
            anchors.right: picture.right
            anchors.bottom: picture.bottom
            anchors.margins: 4
            visible: tile.isShown
            icon: "mirror"
            name: QuendaText.Own.mirrorBoard
            color: Theme.text
            onClicked: tile.strip.ItemMirrorBoardClicked(tile.index)

            Rectangle {
                z: -1
                anchors.fill: parent
                anchors.margins: 4
                radius: Theme.radius
                color: Theme.surface
                opacity: 0.85
            }
        }
        Row {
            id: buttons

            anchors.right: parent.right
            anchors.top: picture.bottom
            anchors.topMargin: 4

            IconButton {
                objectName: "Copy Button " + tile.boardName
                icon: "copy"
                name: QuendaText.Own.copyBoard
                onClicked: tile.strip.ItemCopyBoardClicked(tile.index)
            }
            IconButton {
                objectName: "Delete Button " + tile.boardName
                icon: "bin"
                name: QuendaText.Own.deleteBoard
                color: Theme.danger
                onClicked: tile.strip.ItemDeleteBoardClicked(tile.index)
            }
        }
        Rectangle {
            objectName: "Name " + tile.boardName
            anchors.left: parent.left
            anchors.right: buttons.left
            anchors.top: buttons.top
            height: Theme.touchSize
            radius: Theme.radius
            color: tile.isShown ? Theme.accent : Theme.box

            ThemedText {
                id: words

                anchors.fill: parent
                anchors.leftMargin: 8
                anchors.rightMargin: 8
                anchors.bottomMargin: QuendaText.isRightToLeft ? 6 : 0 // Arabic hangs lower in its line
                horizontalAlignment: Text.AlignLeft
                verticalAlignment: Text.AlignVCenter
                wrapMode: Text.Wrap
                elide: Text.ElideRight
                maximumLineCount: 2
                lineHeightMode: Text.FixedHeight // or there is one line only of Arabic
                lineHeight: 18
                text: tile.boardName
                size: Theme.labelSize
                color: tile.isShown ? Theme.onAccent : Theme.text
            }
            CarryArea {
                item: tile
                hint: words.truncated ? tile.boardName : QuendaText.RENAME_BOARD_LABEL
                onTapped: tile.strip.ItemRenameBoardClicked(tile.index)
            }

            Accessible.role: Accessible.Button
            Accessible.name: QuendaText.RENAME_BOARD_LABEL
            Accessible.onPressAction: tile.strip.ItemRenameBoardClicked(tile.index)
        }
    }
}

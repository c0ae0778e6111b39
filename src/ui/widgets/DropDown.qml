import QtQuick
import QtQuick.Templates as T
import Veldrin

// One choice out of a list that opens when it is tapped; `activated` tells of a person's choice.
T.ComboBox {
    id: box

    property string entryName: objectName // begins the names of its entries

    implicitWidth: 216
    implicitHeight: Theme.touchSize
    font.pixelSize: Theme.textSize

    ScrollGuard {
        control: box
    }

    // Beside the sign at the end of the line, whatever language the words are in.
    component Words: ThemedText {
        property bool mirrored: box.mirrored

        leftPadding: mirrored ? 36 : 12
        rightPadding: mirrored ? 12 : 36
        horizontalAlignment: mirrored ? Text.AlignRight : Text.AlignLeft
        LayoutMirroring.enabled: false
        verticalAlignment: Text.AlignVCenter
        elide: Text.ElideRight
        fontSizeMode: Text.HorizontalFit // longer in some languages
        minimumPixelSize: Theme.labelSize
    }

    background: Rectangle {
        radius: Theme.radius
        color: Theme.box
        border.color: box.popup.visible ? Theme.accent : Theme.line
    }
    contentItem: Words {
        text: box.displayText
    }
    indicator: Icon {
        x: box.mirrored ? 10 : box.width - width - 10
        y: (box.height - height) / 2
        name: "chevron-down"
        size: 20
        color: Theme.mute
    }
    delegate: T.ItemDelegate {
        id: entry

        required property int index

        objectName: box.entryName ? box.entryName + " " + text : ""
        width: ListView.view.width
        implicitHeight: Theme.touchSize
        text: box.textAt(index)
        highlighted: box.highlightedIndex === index

        ScrollGuard {
            control: entry
        }

        background: Rectangle {
            radius: Theme.radius
            color: entry.highlighted || entry.down ? Theme.box : "transparent"
        }
        contentItem: Words {
            text: entry.text

            Icon {
                x: box.mirrored ? 8 : parent.width - width - 8
                anchors.verticalCenter: parent.verticalCenter
                visible: entry.index === box.currentIndex
                name: "check"
                size: 18
            }
        }
    }
    popup: T.Popup {
        readonly property real factor: visible ? Theme.ScaleOf(box) : 1

        function fitsBelow() {
            return box.mapToItem(null, 0, box.height).y + (height + 8) * factor <= box.Window.height;
        }

        y: !visible || fitsBelow() ? box.height + 4 : -height - 4
        width: box.width
        height: Math.min(list.contentHeight, 6.5 * Theme.touchSize) + 8
        scale: factor
        transformOrigin: Item.TopLeft
        padding: 4
        onOpened: list.positionViewAtIndex(box.currentIndex, ListView.Center)

        background: Panel {
            radius: Theme.radius
            border.color: Theme.line
        }
        contentItem: ListView {
            id: list

            clip: true
            model: box.delegateModel
            currentIndex: box.highlightedIndex
            highlightMoveDuration: 0
            boundsBehavior: Flickable.StopAtBounds
        }
    }
}

import QtQuick
import Veldrin

// Players with their tokens. A tap ticks one, or takes him at once; a heading with a tick stands for all of them.
Column {
    id: look

    required property PlayerSelectionScroll list
    property string caption
    property string entryName // "Chosen": its rows are found by this and their number; otherwise by team and place
    property string allName   // of the tick for all; empty: there is none
    property bool ticking: true
    property string emptyText
    property real listHeight: 440

    component Row: Item {
        id: row

        property string label
        property var token
        property bool on
        property bool ticking: true
        property string mark // in place of a tick
        property bool strong: false

        signal toggled

        width: look.width
        height: Theme.touchSize

        Rectangle {
            anchors.fill: parent
            radius: Theme.radius
            color: Theme.box
            visible: area.pressed || area.containsMouse
        }
        Loader {
            id: picture

            anchors.left: parent.left
            anchors.leftMargin: 8
            anchors.verticalCenter: parent.verticalCenter
            active: row.token !== undefined
            width: active ? 36 : 0
            height: 36
            sourceComponent: PlayerPreview {
                token: row.token
            }
        }
        ThemedText {
            anchors.left: picture.right
            anchors.leftMargin: picture.active ? 8 : 0
            anchors.right: signs.left
            anchors.rightMargin: 8
            anchors.verticalCenter: parent.verticalCenter
            horizontalAlignment: Text.AlignLeft
            text: row.label
            font.weight: row.strong ? Font.DemiBold : Font.Normal
            elide: Text.ElideRight
        }
        Item {
            id: signs

            anchors.right: parent.right
            anchors.rightMargin: 8
            anchors.verticalCenter: parent.verticalCenter
            width: row.ticking ? 24 : row.mark ? number.width : 0
            height: 24

            TickMark {
                visible: row.ticking
                on: row.on
            }
            Rectangle {
                id: number

                width: Math.max(24, places.implicitWidth + 12)
                height: 24
                visible: !row.ticking && row.mark
                radius: 12
                color: Theme.accent

                ThemedText {
                    id: places

                    anchors.centerIn: parent
                    text: row.mark
                    size: Theme.labelSize
                    font.weight: Font.DemiBold
                    color: Theme.onAccent
                }
            }
        }
        TouchArea {
            id: area

            anchors.fill: parent
            hoverEnabled: true
            onClicked: row.toggled()
        }

        Accessible.role: ticking ? Accessible.CheckBox : Accessible.Button
        Accessible.name: label
        Accessible.checked: on
        Accessible.onPressAction: toggled()
    }

    Row {
        objectName: look.allName
        enabled: look.allName && look.list.count
        label: look.caption
        strong: true
        ticking: look.allName && look.list.count
        on: look.list.allSelected
        onToggled: look.list.SelectAll(!on)
    }
    Separator {
        width: parent.width
    }
    ListView {
        id: view

        width: parent.width
        height: look.listHeight
        clip: true
        boundsBehavior: Flickable.StopAtBounds
        model: look.list
        delegate: Row {
            required property int index
            required property var model

            objectName: look.entryName ? look.entryName + " " + index : "Pick " + model.place
            label: model.name
            token: model.token
            ticking: look.ticking
            mark: model.mark
            on: model.selected
            onToggled: look.list.OnItemClicked(index)
        }
        onCountChanged: {
            if (look.entryName && countBefore && count > countBefore)
                Qt.callLater(positionViewAtEnd);
            countBefore = count;
        }

        property int countBefore: 0

        ThemedText {
            x: 8
            y: 12
            width: parent.width - 16
            visible: !look.list.count
            text: look.emptyText
            wrapMode: Text.Wrap
            color: Theme.mute
        }
    }
}

import QtQuick
import Veldrin

DialogFrame {
    id: look

    required property TaxonomiesDialog dialog

    controller: dialog
    title: QuendaText.TAXONOMIES_LABEL
    contentWidth: dialog.hasScopes ? 864 : 648
    sideButtons: [
        PushButton {
            objectName: "Refresh Tags Button"
            visible: look.dialog.canRefresh
            icon: "reset"
            text: QuendaText.Own.refreshList
            onClicked: look.dialog.Refresh()
        },
        PushButton {
            objectName: "Delete Tags Button"
            visible: look.dialog.canDelete
            enabled: look.dialog.picked.length > 0
            icon: "bin"
            text: QuendaText.Own.noTags
            onClicked: look.dialog.OnDeletePressed()
        }
    ]

    Row {
        width: parent.width
        height: 6.5 * Theme.touchSize // half a row shows that it goes on

        Repeater {
            model: look.dialog.columns

            ListView {
                id: column

                required property int index
                required property var modelData

                visible: index > 0 || look.dialog.hasScopes
                width: 216
                height: parent.height
                clip: true
                boundsBehavior: Flickable.StopAtBounds
                model: modelData
                delegate: Rectangle {
                    id: row

                    required property int index
                    required property var entry

                    function open() {
                        look.dialog.ItemClicked(column.index, index);
                    }

                    objectName: (column.index ? "Tag " : "Scope ") + entry.name
                    width: column.width - 8
                    height: Theme.touchSize
                    radius: Theme.radius
                    color: entry.isOpen || area.pressed ? Theme.box : "transparent"

                    TouchArea {
                        id: area

                        anchors.fill: parent
                        onClicked: row.open()
                    }
                    Item {
                        id: pick

                        objectName: "Pick " + row.entry.name
                        anchors.left: parent.left
                        width: visible ? Theme.touchSize : 12
                        height: parent.height
                        visible: row.entry.canPick ?? false

                        TickMark {
                            anchors.centerIn: parent
                            on: row.entry.isPicked ?? false
                        }
                        TouchArea {
                            anchors.fill: parent
                            onClicked: look.dialog.TaxonomyToggled(column.index, row.index)
                        }

                        Accessible.role: Accessible.CheckBox
                        Accessible.name: row.entry.name
                        Accessible.checked: row.entry.isPicked ?? false
                        Accessible.onPressAction: look.dialog.TaxonomyToggled(column.index, row.index)
                    }
                    ThemedText {
                        anchors.left: pick.right
                        anchors.right: more.visible ? more.left : parent.right
                        anchors.verticalCenter: parent.verticalCenter
                        horizontalAlignment: Text.AlignLeft
                        text: row.entry.name
                        elide: Text.ElideRight
                        font.weight: row.entry.isOpen ? Font.DemiBold : Font.Normal
                    }
                    Icon {
                        id: more

                        anchors.right: parent.right
                        anchors.rightMargin: 8
                        anchors.verticalCenter: parent.verticalCenter
                        visible: row.entry.canOpen
                        name: QuendaText.isRightToLeft ? "chevron-left" : "chevron-right"
                        size: 18
                        color: Theme.mute
                    }

                    Accessible.role: Accessible.ListItem
                    Accessible.name: entry.name
                    Accessible.selected: entry.isOpen
                    Accessible.onPressAction: open()
                }
            }
        }
    }
    Separator {
        width: parent.width
        height: 1
    }
    Item {
        width: parent.width
        height: Math.max(chips.height, Theme.touchSize - 8) + 12

        TagChips {
            id: chips

            y: 12
            width: parent.width
            model: look.dialog.picked
            entryName: (index, name) => "Picked " + name
            onRemoved: index => look.dialog.Remove(index)
        }
        ThemedText {
            y: 12
            height: Theme.touchSize - 8
            anchors.left: parent.left
            verticalAlignment: Text.AlignVCenter
            visible: !look.dialog.picked.length
            text: QuendaText.Own.noTagsPicked
            color: Theme.mute
        }
    }
}

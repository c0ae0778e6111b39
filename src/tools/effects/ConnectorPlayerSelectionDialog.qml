import QtQuick
import Veldrin

DialogFrame {
    id: look

    required property ConnectorPlayerSelectionDialog dialog
    readonly property PlayerSelectionScroll line: dialog.selectedPlayersScroll

    controller: dialog
    title: QuendaText.Own.joinPlayers
    contentWidth: 832
    okEnabled: line.count > 0

    Row {
        spacing: 16

        TeamLists {
            id: teams

            picker: look.dialog
            ticking: false
            fewestRows: 8
        }
        Rectangle {
            width: look.contentWidth - teams.width - 16
            height: teams.height
            radius: Theme.radius
            color: "transparent"
            border.color: Theme.line

            PlayerList {
                x: 8
                width: parent.width - 16
                list: look.line
                caption: QuendaText.Own.lineThrough
                entryName: "Chosen"
                emptyText: QuendaText.Own.tapPlayersInOrder
                listHeight: parent.height - 2 * Theme.touchSize - 8
            }
            Row {
                anchors.horizontalCenter: parent.horizontalCenter
                anchors.bottom: parent.bottom
                anchors.bottomMargin: 2
                spacing: 8
                visible: look.line.count > 0

                IconButton {
                    objectName: "Move Up Button"
                    enabled: look.line.count > 1 && look.line.anySelected
                    icon: "chevron-up"
                    name: QuendaText.Own.earlierInLine
                    color: Theme.text
                    onClicked: look.dialog.OnMoveUpClicked()
                }
                IconButton {
                    objectName: "Move Down Button"
                    enabled: look.line.count > 1 && look.line.anySelected
                    icon: "chevron-down"
                    name: QuendaText.Own.laterInLine
                    color: Theme.text
                    onClicked: look.dialog.OnMoveDownClicked()
                }
                IconButton {
                    objectName: "Transfer Left Button"
                    enabled: look.line.anySelected
                    icon: "bin"
                    name: QuendaText.Own.outOfLine
                    color: Theme.danger
                    onClicked: look.dialog.OnTransferLeftClicked()
                }
            }
        }
    }
}

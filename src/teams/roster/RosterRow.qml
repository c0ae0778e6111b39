import QtQuick
import Veldrin

// A player in the list of the roster editor.
Item {
    id: row

    required property int index
    required property RosterScrollItem player
    required property RosterConfigDialog dialog
    required property var columns // their widths
    readonly property list<Item> fields: [name, number]

    signal stepped(int column, int step)
    signal movedTo(int column, int index)
    signal tapped(int column)
    signal finished

    component Field: RosterField {
        id: field

        required property int column

        anchors.verticalCenter: parent.verticalCenter
        onStepped: step => row.stepped(column, step)
        onFinished: row.finished()
        onPressed: row.tapped(column)
        Keys.onUpPressed: row.movedTo(column, row.index - 1)
        Keys.onDownPressed: row.movedTo(column, row.index + 1)
    }

    Row {
        anchors.fill: parent
        spacing: 8

        Field {
            id: name

            column: 0
            objectName: "Name Input Field " + row.index
            width: row.columns[0]
            text: row.player.name
            placeholderText: QuendaText.NAME_LABEL
            onTextEdited: row.player.name = text
        }
        Field {
            id: number

            column: 1
            objectName: "Number Input Field " + row.index
            width: row.columns[1]
            horizontalAlignment: TextInput.AlignHCenter
            inputMethodHints: Qt.ImhPreferNumbers
            text: row.player.number
            onTextEdited: row.player.number = text

            Accessible.name: QuendaText.Own.tokenNumber
        }
        PositionField {
            id: position

            objectName: "Position Combo Box " + row.index
            anchors.verticalCenter: parent.verticalCenter
            width: row.columns[2]
            player: row.player
            model: row.dialog.playerPositions
        }
        LineupButton {
            id: lineup

            objectName: "Starter Toggle " + row.index
            anchors.verticalCenter: parent.verticalCenter
            width: row.columns[3]
            toggle: row.player.starterToggle
        }
        BibButton {
            objectName: "Bib Color Button " + row.index
            anchors.verticalCenter: parent.verticalCenter
            bib: row.player.bibColor
            onClicked: row.dialog.OnBibColorClicked(row.index, objectName)
        }
        IconButton {
            objectName: "Delete Button " + row.index
            anchors.verticalCenter: parent.verticalCenter
            enabled: row.dialog.canRemove
            icon: "bin"
            name: QuendaText.Own.removePlayer
            color: Theme.danger
            onClicked: row.dialog.RemovePlayerButtonClicked(row.index)
        }
    }
}

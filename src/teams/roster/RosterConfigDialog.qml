import QtQuick
import Veldrin

DialogFrame {
    id: look

    required property RosterConfigDialog dialog
    readonly property real rowHeight: 52
    readonly property var columns: [340, 94, 214, 104, Theme.touchSize] // with 8 between them, and a bin at the end

    // As in a spreadsheet, the Tab key goes across, and Enter to the next row, below where one began.
    property int enterColumn: 0

    controller: dialog
    isWrittenIn: true
    firstStop: () => rows.itemAt(0)?.fields[0] ?? null // the headings come before it
    onVisibleChanged: enterColumn = 0
    title: QuendaText.TEAM_SQUAD_LABEL
    subject: dialog.teamName
    contentWidth: 880
    sideButtons: [
        PushButton {
            id: addButton

            objectName: "Add Player Button"
            icon: "plus"
            text: QuendaText.ADD_PLAYER_LABEL
            enabled: look.dialog.canAdd
            onClicked: look.add()
            Keys.onBacktabPressed: look.typeIn(rows.count - 1, 1)
        },
        PushButton {
            objectName: "Substitute Button"
            text: QuendaText.SUBSTITUTION_TITLE
            onClicked: look.dialog.OnSubstitutePlayerClicked()
        },
        PushButton {
            objectName: "Advanced Mode Button"
            text: QuendaText.Own.records
            onClicked: look.dialog.SwitchToAdvancedModeButtonClicked()
        }
    ]

    function add() {
        const index = dialog.AddPlayerButtonClicked();
        enterColumn = 0;
        if (index >= 0)
            typeIn(index, 0);
    }
    // A squad is typed from field to field; after the last one, the next player can be added.
    function typeIn(index, column) {
        if (index >= rows.count)
            return addButton.forceActiveFocus(Qt.TabFocusReason);
        if (index < 0)
            return sortPosition.forceActiveFocus(Qt.BacktabFocusReason);
        rows.itemAt(index).fields[column].forceActiveFocus(Qt.TabFocusReason);
        const top = index * rowHeight;
        list.contentY = Math.max(Math.min(list.contentY, top), top + rowHeight - list.height);
    }

    component Heading: Item {
        id: heading

        property string text
        property int sorting: -1 // by this, and by the one after it the other way round; -1: not at all
        readonly property int direction: sorting < 0 ? -1 : look.dialog.currentSorting - sorting

        signal clicked

        height: parent.height

        Row {
            x: QuendaText.isRightToLeft ? parent.width - width - 12 : 12
            anchors.verticalCenter: parent.verticalCenter
            spacing: 4

            ThemedText {
                text: heading.text
                size: Theme.labelSize
                color: area.containsMouse || arrow.visible ? Theme.text : Theme.mute
            }
            Icon {
                id: arrow

                anchors.verticalCenter: parent.verticalCenter
                visible: heading.direction === 0 || heading.direction === 1
                name: heading.direction === 1 ? "chevron-up" : "chevron-down"
                size: 16
            }
        }
        TouchArea {
            id: area

            anchors.fill: parent
            enabled: heading.sorting >= 0
            hoverEnabled: true
            onClicked: heading.clicked()
        }

        Accessible.role: heading.sorting >= 0 ? Accessible.Button : Accessible.StaticText
        Accessible.name: text
        Accessible.onPressAction: clicked()
    }

    Row {
        width: parent.width
        height: 36
        spacing: 8

        Heading {
            objectName: "Sort Name Button"
            width: look.columns[0]
            text: QuendaText.NAME_LABEL
            sorting: 2
            onClicked: look.dialog.SortNameClicked()
        }
        Heading {
            objectName: "Sort Number Button"
            width: look.columns[1]
            text: QuendaText.Own.tokenNumber
            sorting: 4
            onClicked: look.dialog.SortNumberClicked()
        }
        Heading {
            id: sortPosition

            objectName: "Sort Position Button"
            width: look.columns[2]
            text: QuendaText.POSITION_LABEL
            sorting: 0
            onClicked: look.dialog.SortPositionClicked()
        }
        Heading {
            width: look.columns[3]
            text: QuendaText.Own.lineup
        }
        Heading {
            width: look.columns[4]
            text: QuendaText.BIB_LABEL
        }
    }
    Separator {
        width: parent.width
    }
    Flickable {
        id: list

        width: parent.width
        height: Math.min(contentHeight, look.height - 64 - 37 - Theme.touchSize - 24 - 24 - 24)
        contentHeight: rows.count * look.rowHeight
        boundsBehavior: Flickable.StopAtBounds
        clip: true

        Repeater {
            id: rows

            model: look.dialog.players
            delegate: RosterRow {
                y: index * look.rowHeight
                width: list.width
                height: look.rowHeight
                dialog: look.dialog
                columns: look.columns
                onStepped: (column, step) => look.typeIn(index + Math.floor((column + step) / 2), (column + step + 2) % 2)
                onTapped: column => look.enterColumn = column
                onFinished: look.typeIn(index + 1, look.enterColumn)
                onMovedTo: (column, index) => {
                    if (index < rows.count)
                        look.typeIn(index, column);
                }
            }
        }
    }
}

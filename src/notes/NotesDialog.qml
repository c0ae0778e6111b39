import QtQuick
import Veldrin

DialogFrame {
    id: look

    required property NotesDialog dialog

    controller: dialog
    isWrittenIn: true
    title: QuendaText.NOTES_LABEL
    subject: dialog.boardName
    contentWidth: 832
    firstFocus: (dialog.fourCornersToggle.isActive ? cornerFields.itemAt(0)?.area : notes.area) ?? null
    sideButtons: PushButton {
        objectName: "Videos Button"
        text: QuendaText.VIDEOS_LABEL
        onClicked: look.dialog.VideosButtonClicked()
    }

    component Label: ThemedText {
        size: Theme.labelSize
        color: Theme.mute
        bottomPadding: 4
        anchors.left: parent ? parent.left : undefined
    }

    Item {
        id: page

        width: parent.width
        height: Math.max(facts.height, look.contentRoom)

        ToggleRow {
            id: fourCorners

            objectName: "Four Corners Button"
            width: 520
            implicitHeight: Theme.touchSize
            anchors.left: parent.left
            toggle: look.dialog.fourCornersToggle
            text: QuendaText.NotesDialog.FOUR_CORNERS
            separated: false
        }
        NotesField {
            id: notes

            objectName: "Notes Input"
            anchors.left: parent.left
            anchors.top: fourCorners.bottom
            anchors.bottom: parent.bottom
            width: 520
            visible: !look.dialog.fourCornersToggle.isActive
            text: look.dialog.texts[0] ?? ""
            onTextChanged: look.dialog.Write(0, text)
        }
        Grid {
            id: corners

            anchors.left: parent.left
            anchors.top: fourCorners.bottom
            columns: 2
            columnSpacing: 16
            rowSpacing: 8
            visible: look.dialog.fourCornersToggle.isActive

            Repeater {
                id: cornerFields

                model: [
                    {name: "Technical Input", label: QuendaText.NotesDialog.TECHNICAL},
                    {name: "Psychological Input", label: QuendaText.NotesDialog.PSYCHOLOGICAL},
                    {name: "Physical Input", label: QuendaText.NotesDialog.PHYSICAL},
                    {name: "Social Input", label: QuendaText.NotesDialog.SOCIAL}
                ]

                Column {
                    id: corner

                    required property int index
                    required property var modelData
                    readonly property alias area: cornerField.area

                    width: 252

                    Label {
                        id: cornerLabel

                        text: corner.modelData.label
                    }
                    NotesField {
                        id: cornerField

                        objectName: corner.modelData.name
                        width: parent.width
                        height: (page.height - fourCorners.height - corners.rowSpacing) / 2 - cornerLabel.height
                        text: look.dialog.texts[7 + corner.index] ?? ""
                        onTextChanged: look.dialog.Write(7 + corner.index, text)
                    }
                }
            }
        }
        Column {
            id: facts

            anchors.right: parent.right
            width: 288
            spacing: 24

            Grid {
                columns: 2
                columnSpacing: 16
                rowSpacing: 12

                Repeater {
                    id: factFields

                    model: [
                        {name: "Players Input", label: QuendaText.PLAYERS_LABEL},
                        {name: "Space Input", label: QuendaText.SPACE_LABEL},
                        {name: "Intensity Input", label: QuendaText.INTENSITY_LABEL},
                        {name: "Time Input", label: QuendaText.ACT_TIME_LABEL},
                        {name: "Rest Input", label: QuendaText.REST_LABEL},
                        {name: "Repetitions Input", label: QuendaText.REPETITIONS_LABEL}
                    ]

                    Column {
                        id: field

                        required property int index
                        required property var modelData
                        readonly property alias input: input

                        /// From the last one back to where the notes begin.
                        function leave() {
                            (factFields.itemAt(index + 1)?.input ?? look.firstFocus).forceActiveFocus(Qt.TabFocusReason);
                        }

                        width: 136

                        Label {
                            text: field.modelData.label
                        }
                        InputField {
                            id: input

                            objectName: field.modelData.name
                            width: parent.width
                            text: look.dialog.texts[1 + field.index] ?? ""
                            onTextEdited: look.dialog.Write(1 + field.index, text)
                            Keys.onReturnPressed: field.leave()
                            Keys.onEnterPressed: field.leave()

                            Accessible.name: field.modelData.label
                        }
                    }
                }
            }
            Column {
                width: parent.width
                visible: look.dialog.canHaveTags
                spacing: 8

                Label {
                    text: QuendaText.TAXONOMIES_LABEL
                    bottomPadding: -4
                }
                Row {
                    width: parent.width
                    spacing: 8

                    DropDown {
                        objectName: "Provider Button"
                        entryName: "Provider"
                        width: parent.width - add.width - 8
                        model: look.dialog.providers
                        currentIndex: look.dialog.provider
                        displayText: look.dialog.providers[look.dialog.provider] ?? ""
                        onActivated: index => look.dialog.ProviderSelected(index)
                    }
                    PushButton {
                        id: add

                        objectName: "Add Tags Button"
                        icon: "plus"
                        text: QuendaText.ADD_LABEL
                        onClicked: look.dialog.AddTaxonomyButtonClicked()
                    }
                }
                TagChips {
                    width: parent.width
                    model: look.dialog.tags
                    onRemoved: index => look.dialog.RemoveTag(index)
                }
            }
        }
    }
}

import QtQuick
import Veldrin

// The record of one player.
Item {
    id: page

    required property int index
    required property RosterScrollItem player
    required property RosterRecordDialog dialog
    required property bool showsCorners // in place of the notes
    property bool hadOnlyCorners: false // when the page came up
    readonly property var fields: [nameField, numberField, ageField, heightField, weightField].concat(
        showsCorners ? corners.fields : [notes.field])

    signal turned(int step)
    signal cornersChosen(bool shown)

    Component.onCompleted: lookWhatIsFilled()
    onVisibleChanged: lookWhatIsFilled()
    onEnabledChanged: lookWhatIsFilled()

    function lookWhatIsFilled() {
        hadOnlyCorners = !player.notes && !!(player.technical || player.psychological || player.physical || player.social);
    }
    function typeIn(place) {
        fields[place < 0 ? fields.length + place : place].forceActiveFocus(Qt.TabFocusReason);
    }
    function leave(field, step) {
        const place = fields.indexOf(field) + step;
        if (place >= 0 && place < fields.length)
            typeIn(place);
        else
            turned(step);
    }

    component Labelled: Column {
        property string label

        spacing: 4

        ThemedText {
            anchors.left: parent.left
            text: parent.label
            size: Theme.labelSize
            color: Theme.mute
        }
    }
    component Field: RosterField {
        id: field

        width: parent.width
        onStepped: step => page.leave(field, step)
        onFinished: page.leave(field, 1)

        Accessible.name: parent.label
    }

    Rectangle {
        id: photo

        objectName: "Photo Button"
        anchors.left: parent.left
        width: 200
        height: 256
        radius: Theme.radius
        color: photoArea.containsMouse ? Qt.tint(Theme.box, Qt.alpha(Theme.text, 0.08)) : Theme.box
        border.color: Theme.line

        PictureView {
            id: picture

            anchors.fill: parent
            anchors.margins: 1
            picture: page.player.photo
        }
        Column {
            anchors.centerIn: parent
            visible: picture.isEmpty
            spacing: 8

            Icon {
                anchors.horizontalCenter: parent.horizontalCenter
                name: "picture"
                size: 32
                color: Theme.mute
            }
            ThemedText {
                text: QuendaText.PHOTO_LABEL
                color: Theme.mute
            }
        }
        HintArea {
            id: photoArea

            anchors.fill: parent
            hint: picture.isEmpty ? "" : QuendaText.PHOTO_LABEL
            onClicked: page.dialog.OnPhotoButtonClicked()
        }

        Accessible.role: Accessible.Button
        Accessible.name: QuendaText.PHOTO_LABEL
        Accessible.onPressAction: page.dialog.OnPhotoButtonClicked()
    }
    Rectangle { // so that it is seen on any photo
        anchors.fill: remove
        anchors.margins: 4
        radius: Theme.radius
        color: Theme.box
        visible: remove.visible
    }
    IconButton {
        id: remove

        objectName: "Remove Photo Button"
        anchors.right: photo.right
        anchors.bottom: photo.bottom
        visible: !picture.isEmpty
        icon: "bin"
        name: QuendaText.Own.removePhoto
        color: Theme.danger
        onClicked: page.player.RemovePhoto()
    }
    Column {
        id: facts

        anchors.left: photo.right
        anchors.right: parent.right
        anchors.leftMargin: 24
        spacing: 10

        readonly property real third: (width - 32) / 3

        Row {
            spacing: 16

            Labelled {
                width: 2 * facts.third + 16
                label: QuendaText.NAME_LABEL

                Field {
                    id: nameField

                    objectName: "Record Name Input Field"
                    text: page.player.name
                    onTextEdited: page.player.name = text
                }
            }
            Labelled {
                width: facts.third
                label: QuendaText.Own.tokenNumber

                Field {
                    id: numberField

                    objectName: "Record Number Input Field"
                    inputMethodHints: Qt.ImhPreferNumbers
                    text: page.player.number
                    onTextEdited: page.player.number = text
                }
            }
        }
        Row {
            spacing: 16

            Labelled {
                width: facts.third
                label: QuendaText.AGE_LABEL

                Field {
                    id: ageField

                    objectName: "Age Input Field"
                    text: page.player.age
                    onTextEdited: page.player.age = text
                }
            }
            Labelled {
                width: facts.third
                label: QuendaText.HEIGHT_LABEL

                Field {
                    id: heightField

                    objectName: "Height Input Field"
                    text: page.player.height
                    onTextEdited: page.player.height = text
                }
            }
            Labelled {
                width: facts.third
                label: QuendaText.WEIGHT_LABEL

                Field {
                    id: weightField

                    objectName: "Weight Input Field"
                    text: page.player.weight
                    onTextEdited: page.player.weight = text
                }
            }
        }
        Row {
            spacing: 16

            Labelled {
                width: facts.third
                label: QuendaText.POSITION_LABEL

                PositionField {
                    objectName: "Record Position Combo Box"
                    width: parent.width
                    player: page.player
                    model: page.dialog.roster.playerPositions
                }
            }
            Labelled {
                width: facts.third
                label: QuendaText.DialogLabels.SKIN_TONE

                DropDown {
                    objectName: "Skin Tone Combo Box"
                    width: parent.width
                    model: page.dialog.skinTones
                    currentIndex: page.player.skinTone
                    displayText: model[page.player.skinTone] ?? ""
                    onActivated: index => page.player.skinTone = index

                    Accessible.name: parent.label
                }
            }
            Labelled {
                width: facts.third
                label: QuendaText.DialogLabels.SETTINGS_MODEL

                DropDown {
                    objectName: "Model 3D Combo Box"
                    width: parent.width
                    model: page.dialog.models
                    currentIndex: page.player.model3D + 1
                    displayText: model[page.player.model3D + 1] ?? ""
                    onActivated: index => page.player.model3D = index - 1

                    Accessible.name: parent.label
                }
            }
        }
        Row {
            anchors.left: parent.left
            spacing: 16

            LineupButton {
                objectName: "Record Starter Toggle"
                width: facts.third
                toggle: page.player.starterToggle
            }
            BibButton {
                objectName: "Record Bib Color Button"
                bib: page.player.bibColor
                onClicked: page.dialog.roster.OnBibColorClicked(page.index, objectName)
            }
            ThemedText {
                height: Theme.touchSize
                verticalAlignment: Text.AlignVCenter
                text: QuendaText.BIB_LABEL
            }
        }
    }
    SegmentSwitch {
        id: kinds

        objectName: "Notes Switch"
        anchors.left: parent.left
        anchors.top: facts.bottom
        anchors.topMargin: 16
        segmentWidth: 128
        options: [QuendaText.NOTES_LABEL, QuendaText.NotesDialog.FOUR_CORNERS]
        names: ["Notes", "Four Corners"]
        current: page.showsCorners ? 1 : 0
        onChosen: index => page.cornersChosen(index === 1)
    }
    RecordNotes {
        id: notes

        objectName: "Notes Input Field"
        anchors.top: kinds.bottom
        anchors.topMargin: 8
        anchors.bottom: parent.bottom
        width: parent.width
        visible: !page.showsCorners
        text: page.player.notes
        onEdited: text => page.player.notes = text
        onStepped: step => page.leave(field, step)
    }
    Grid {
        id: corners

        readonly property var fields: [technical.field, psychological.field, physical.field, social.field]

        anchors.fill: notes
        visible: page.showsCorners
        columns: 2
        spacing: 8

        component Corner: RecordNotes {
            width: (corners.width - corners.spacing) / 2
            height: (corners.height - corners.spacing) / 2
            onStepped: step => page.leave(field, step)
        }

        Corner {
            id: technical

            objectName: "Technical Input Field"
            caption: QuendaText.NotesDialog.TECHNICAL
            text: page.player.technical
            onEdited: text => page.player.technical = text
        }
        Corner {
            id: psychological

            objectName: "Psychological Input Field"
            caption: QuendaText.NotesDialog.PSYCHOLOGICAL
            text: page.player.psychological
            onEdited: text => page.player.psychological = text
        }
        Corner {
            id: physical

            objectName: "Physical Input Field"
            caption: QuendaText.NotesDialog.PHYSICAL
            text: page.player.physical
            onEdited: text => page.player.physical = text
        }
        Corner {
            id: social

            objectName: "Social Input Field"
            caption: QuendaText.NotesDialog.SOCIAL
            text: page.player.social
            onEdited: text => page.player.social = text
        }
    }
}

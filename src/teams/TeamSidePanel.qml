import QtQuick
import Veldrin

// One team in the team settings.
Column {
    id: panel

    required property TeamSettingsSide side
    required property bool isSettingGKApp // only the looks, and those of the goalkeeper

    signal loadClicked
    signal saveClicked

    readonly property string prefix: side.isHome ? "Home " : "Away "

    spacing: 12

    component Option: Rectangle {
        id: option

        required property int index
        required property string name
        property bool isChosen: false

        signal clicked

        width: 66
        height: Theme.touchSize
        radius: Theme.radius
        color: isChosen ? Theme.accent : area.containsMouse ? Qt.tint(Theme.box, Qt.alpha(Theme.text, 0.08)) : Theme.box

        HintArea {
            id: area

            anchors.fill: parent
            hint: option.name
            onClicked: option.clicked()
        }

        Accessible.role: Accessible.RadioButton
        Accessible.name: name
        Accessible.checked: isChosen
        Accessible.onPressAction: clicked()
    }
    component OptionRow: Row {
        property string text

        width: panel.width
        enabled: !panel.isSettingGKApp
        opacity: enabled ? 1 : 0.4
        spacing: 4

        ThemedText {
            width: parent.width - 5 * (66 + 4)
            height: Theme.touchSize
            verticalAlignment: Text.AlignVCenter
            text: parent.text
            elide: Text.ElideRight
        }
    }

    Row {
        width: parent.width
        enabled: !panel.isSettingGKApp
        opacity: enabled ? 1 : 0.4
        spacing: 12

        TileButton {
            id: logoButton

            objectName: panel.prefix + "Logo Button"
            width: 66
            height: 66
            text: logo.isEmpty ? name : ""
            name: QuendaText.LOGO_LABEL
            onClicked: panel.side.LogoButtonClicked()

            PictureView {
                id: logo

                anchors.fill: parent
                anchors.margins: 6
                picture: panel.side.logo
            }
            Column {
                anchors.centerIn: parent
                visible: logo.isEmpty

                Icon {
                    anchors.horizontalCenter: parent.horizontalCenter
                    name: "picture"
                    color: Theme.mute
                }
                ThemedText {
                    text: logoButton.name
                    size: Theme.labelSize
                    color: Theme.mute
                }
            }
        }
        Column {
            width: parent.width - logoButton.width - parent.spacing
            spacing: 4

            ThemedText {
                anchors.left: parent.left
                text: panel.side.isHome ? QuendaText.Own.homeTeam : QuendaText.Own.awayTeam
                size: Theme.labelSize
                color: Theme.mute
            }
            InputField {
                objectName: panel.prefix + "Team Name Input Field"
                width: parent.width
                text: panel.side.teamName
                placeholderText: QuendaText.TEAM_NAME_LABEL
                onTextEdited: panel.side.teamName = text
                onActiveFocusChanged: if (activeFocus) Qt.callLater(selectAll) // after the tap has placed the cursor
            }
        }
    }
    Row {
        width: parent.width
        spacing: 12

        TokenTile {
            objectName: panel.prefix + "Appearance Combo Box Button"
            width: 150
            height: 148
            token: panel.side.token
            hasTagRoom: true
            text: QuendaText.APPEARANCE_LABEL
            enabled: panel.side.canChooseAppearance
            onClicked: panel.side.AppearanceComboBoxClicked()
        }
        TokenTile {
            objectName: panel.prefix + "Style Combo Box Button"
            width: 150
            height: 148
            token: panel.side.jersey
            text: QuendaText.Own.jersey
            onClicked: panel.side.JerseyStyleButtonClicked()
        }
        Column {
            width: parent.width - 2 * (150 + parent.spacing)
            spacing: 8

            Repeater {
                model: [QuendaText.Own.colorOfShirt, QuendaText.Own.colorOfTrim, QuendaText.Own.tokenNumber]

                Rectangle {
                    id: swatch

                    required property int index
                    required property string modelData
                    readonly property int place: panel.side.colorsByUse[index] // among the team's

                    objectName: panel.prefix + "Color Button " + (place + 1)
                    width: parent.width
                    height: 44
                    radius: Theme.radius
                    color: panel.side.colors[place]
                    border.color: colorArea.containsMouse ? Theme.text : Theme.line

                    ThemedText {
                        anchors.fill: parent
                        anchors.margins: 4
                        horizontalAlignment: Text.AlignHCenter
                        verticalAlignment: Text.AlignVCenter
                        text: swatch.modelData
                        size: Theme.labelSize
                        fontSizeMode: Text.HorizontalFit
                        minimumPixelSize: 9
                        font.weight: Font.DemiBold
                        color: Theme.readableOn(swatch.color)
                    }
                    HintArea {
                        id: colorArea

                        anchors.fill: parent
                        onClicked: panel.side.ColorButtonSelected(swatch.place)
                    }

                    Accessible.role: Accessible.Button
                    Accessible.name: QuendaText.COLOR_LABEL + ": " + modelData
                    Accessible.onPressAction: panel.side.ColorButtonSelected(place)
                }
            }
        }
    }
    OptionRow {
        text: QuendaText.Own.tokenNumber

        Repeater {
            model: ["No Number", "Number", "X Number", "O Number", "Pos Number"]

            Option {
                id: numberOption

                required property string modelData

                objectName: panel.prefix + modelData + " Toggle"
                visible: panel.side.numberOptions[index]
                isChosen: panel.side.numberOption === index
                name: QuendaText.Own["showNumber" + index]
                onClicked: panel.side.OnShowNumberChanged(index)

                ThemedText {
                    anchors.centerIn: parent
                    text: ["–", "10", "X", "O", panel.side.positionSample][numberOption.index]
                    font.weight: Font.DemiBold
                    color: numberOption.isChosen ? Theme.onAccent : Theme.text
                }
            }
        }
    }
    OptionRow {
        text: QuendaText.NAME_LABEL

        Repeater {
            model: ["No Name", "Name", "Show Name No BG", "Show Num Name", "Show Num Name No BG"]

            Option {
                id: nameOption

                required property string modelData
                readonly property color ink: isChosen ? Theme.onAccent : Theme.text

                objectName: panel.prefix + modelData + " Toggle"
                visible: panel.side.nameOptions[index]
                isChosen: panel.side.nameOption === index
                name: QuendaText.Own["showName" + index]
                onClicked: panel.side.OnShowNameChanged(index)

                Rectangle { // a name tag
                    anchors.centerIn: parent
                    width: 56
                    height: 22
                    radius: 4
                    color: Qt.alpha(nameOption.ink, nameOption.index % 2 ? 0.2 : 0)
                    border.color: nameOption.ink
                    border.width: nameOption.index % 2
                }
                ThemedText {
                    anchors.centerIn: parent
                    width: 50
                    horizontalAlignment: Text.AlignHCenter
                    text: nameOption.index === 0 ? "–" : (nameOption.index > 2 ? "9-" : "") + QuendaText.NAME_LABEL
                    size: Theme.labelSize
                    fontSizeMode: Text.HorizontalFit // longer in some languages
                    minimumPixelSize: 9
                    font.weight: Font.DemiBold
                    color: nameOption.ink
                }
            }
        }
    }
    Row {
        width: parent.width
        enabled: !panel.isSettingGKApp
        opacity: enabled ? 1 : 0.4
        spacing: 8

        PushButton {
            objectName: panel.prefix + "Team Roster Button"
            width: 92
            text: QuendaText.Own.squad
            onClicked: panel.side.TeamRosterButtonClicked()
        }
        PushButton {
            objectName: panel.prefix + "Load Team Button"
            width: 164
            text: QuendaText.STORED_TEAMS_LABEL
            onClicked: panel.loadClicked()
        }
        PushButton {
            objectName: panel.prefix + "Save Team Button"
            width: 152
            text: QuendaText.Own.saveThisTeam
            onClicked: panel.saveClicked()
        }
    }
}

import QtQuick
import Veldrin

DialogFrame {
    id: look

    required property LoadTeamsDialogController dialog
    readonly property real starWidth: 72

    controller: dialog
    title: QuendaText.STORED_TEAMS_LABEL
    helpTopic: QuickHelpController.TEAM_LOAD_SAVE
    okText: QuendaText.LOAD_LABEL
    okEnabled: dialog.selectedTeam >= 0
    contentWidth: 832
    firstFocus: list
    sideButtons: [
        PushButton {
            objectName: "Import Button"
            text: QuendaText.IMPORT_LABEL
            onClicked: look.dialog.ImportButtonClicked()
        },
        PushButton {
            objectName: "Export Single Button"
            text: QuendaText.EXPORT_LABEL
            enabled: look.dialog.selectedTeam >= 0
            onClicked: look.dialog.ExportSingleButtonClicked()
        },
        PushButton {
            objectName: "Export All Button"
            text: QuendaText.Own.exportSeveral
            enabled: look.dialog.count > 1
            onClicked: look.dialog.ExportAllButtonClicked()
        }
    ]

    component StarCaption: ThemedText {
        width: look.starWidth
        horizontalAlignment: Text.AlignHCenter
        size: Theme.labelSize
        color: Theme.mute
        elide: Text.ElideRight
    }

    Item {
        width: parent.width
        height: 60

        PushButton {
            objectName: "Save Button"
            anchors.left: parent.left
            icon: "save"
            text: QuendaText.Own.saveThisTeam
            onClicked: look.dialog.SaveButtonClicked()
        }
        Column {
            anchors.right: parent.right
            anchors.rightMargin: Theme.touchSize + 4 // over the stars
            anchors.bottom: parent.bottom
            anchors.bottomMargin: 8
            visible: look.dialog.count

            ThemedText {
                anchors.right: parent.right
                text: QuendaText.Own.newProjectsStartWith
                size: Theme.labelSize
                color: Theme.mute
            }
            Row {
                anchors.right: parent.right

                StarCaption {
                    text: QuendaText.Own.homeTeam
                }
                StarCaption {
                    text: QuendaText.Own.awayTeam
                }
            }
        }
    }
    Item {
        width: parent.width
        height: Math.min(Math.max(224, 56 * look.dialog.count), 392, look.height - 280)

        ChoiceList {
            id: list

            anchors.fill: parent
            model: look.dialog.teams
            currentIndex: look.dialog.selectedTeam
            choice: look.dialog.selectedTeam
            onChosen: index => look.dialog.TeamSelected(index)
            delegate: Rectangle {
                id: team

                required property int index
                required property var model
                readonly property bool isChosen: index === look.dialog.selectedTeam

                // Named on the chosen row alone, so that there is one of each.
                component StarButton: IconButton {
                    property bool on

                    width: look.starWidth
                    icon: on ? "star-full" : "star"
                    color: on ? Theme.text : Theme.mute
                }

                objectName: "Team " + model.name
                width: list.width
                height: 56
                radius: Theme.radius
                color: isChosen ? Qt.rgba(Theme.accent.r, Theme.accent.g, Theme.accent.b, 0.35)
                     : area.pressed ? Theme.box : "transparent"

                TouchArea {
                    id: area

                    anchors.fill: parent
                    onClicked: {
                        list.forceActiveFocus();
                        look.dialog.TeamSelected(team.index);
                    }
                    onDoubleClicked: look.dialog.OkButtonClicked()
                }
                PlayerPreview {
                    id: token

                    anchors.left: parent.left
                    anchors.leftMargin: 12
                    anchors.verticalCenter: parent.verticalCenter
                    width: 44
                    height: 44
                    token: team.model.token
                }
                PictureView {
                    id: logo

                    anchors.left: token.right
                    anchors.leftMargin: 12
                    anchors.verticalCenter: parent.verticalCenter
                    width: 40
                    height: 40
                    picture: team.model.logo
                }
                NameWithDetail {
                    anchors.left: logo.right
                    anchors.leftMargin: 16
                    anchors.right: actions.left
                    anchors.verticalCenter: parent.verticalCenter
                    text: team.model.name
                    detail: team.model.players
                    strong: team.isChosen
                }
                Row {
                    id: actions

                    anchors.right: parent.right
                    anchors.rightMargin: 4
                    anchors.verticalCenter: parent.verticalCenter

                    StarButton {
                        objectName: team.isChosen ? "Favorite Button" : ""
                        on: team.model.isHome
                        name: QuendaText.Own.startWithHomeTeam
                        onClicked: {
                            look.dialog.TeamSelected(team.index);
                            look.dialog.FavoriteButtonClicked();
                        }
                    }
                    StarButton {
                        objectName: team.isChosen ? "Favorite Opp Button" : ""
                        on: team.model.isOpponent
                        name: QuendaText.Own.startWithAwayTeam
                        onClicked: {
                            look.dialog.TeamSelected(team.index);
                            look.dialog.FavoriteOppButtonClicked();
                        }
                    }
                    IconButton {
                        objectName: team.isChosen ? "Delete Button" : ""
                        icon: "bin"
                        name: QuendaText.Own.deleteTeam
                        color: Theme.danger
                        onClicked: {
                            look.dialog.TeamSelected(team.index);
                            look.dialog.DeleteButtonClicked();
                        }
                    }
                }

                Accessible.role: Accessible.ListItem
                Accessible.name: model.name
                Accessible.selected: isChosen
                Accessible.onPressAction: look.dialog.TeamSelected(index)
            }
        }
        ThemedText {
            anchors.centerIn: parent
            width: parent.width - 48
            visible: !look.dialog.count
            horizontalAlignment: Text.AlignHCenter
            wrapMode: Text.Wrap
            text: QuendaText.Own.noSavedTeams
            color: Theme.mute
        }
    }
}

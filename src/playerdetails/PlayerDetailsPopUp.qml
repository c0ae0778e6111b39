import QtQuick
import Veldrin

PopUpFrame {
    id: look

    required property PlayerDetailsPopUp popUp

    readonly property real room: parent.height - 116 // above the bar

    objectName: "Player Details Pop Up"
    controller: popUp
    pointing: false
    width: 448
    height: Math.min(content.height + 24, (room - 8) / zoom)
    x: popUp.isOnLeft ? parent.width - shownWidth - 12 : 12
    y: Math.max(8, (room - shownHeight) / 2)

    Flickable {
        x: 12
        y: 12
        width: parent.width - 24
        height: parent.height - 24
        contentHeight: content.height
        interactive: contentHeight > height
        boundsBehavior: Flickable.StopAtBounds
        clip: interactive

        Column {
            id: content

            width: parent.width
            spacing: 8

            Item {
                width: parent.width
                height: Math.max(88, words.height)

                PictureView {
                    id: photo

                    anchors.left: parent.left
                    width: isEmpty ? 0 : 80
                    height: 80
                    picture: look.popUp.picture
                }
                Column {
                    id: words

                    anchors.left: photo.right
                    anchors.leftMargin: photo.isEmpty ? 0 : 12
                    anchors.right: token.left
                    anchors.rightMargin: 8
                    spacing: 4

                    ThemedText {
                        anchors.left: parent.left
                        width: parent.width
                        horizontalAlignment: Text.AlignLeft
                        text: look.popUp.name
                        size: Theme.titleSize
                        font.weight: Font.DemiBold
                        wrapMode: Text.Wrap
                        maximumLineCount: 2
                        elide: Text.ElideRight
                    }
                    ThemedText {
                        width: parent.width
                        horizontalAlignment: Text.AlignLeft
                        // Lines break between facts only, after the dot.
                        text: look.popUp.facts.map(fact => fact.replace(/ /g, "\u00a0")).join("\u00a0\u00a0·  ")
                        size: Theme.labelSize
                        color: Theme.mute
                        wrapMode: Text.Wrap
                        lineHeight: 1.2
                    }
                }
                PlayerPreview {
                    id: token

                    anchors.right: close.left
                    width: visible ? 80 : 0
                    height: 88
                    visible: look.popUp.showsToken
                    token: look.popUp.token
                }
                IconButton {
                    id: close

                    objectName: "Close Button"
                    anchors.right: parent.right
                    anchors.top: parent.top
                    anchors.margins: -6
                    icon: "close"
                    name: QuendaText.Own.close
                    onClicked: look.popUp.Close()
                }
                HelpButton {
                    anchors.right: close.right
                    anchors.top: close.bottom
                    topic: QuickHelpController.BADGES
                }
            }
            Grid {
                id: badges

                readonly property real cell: (width - 3 * spacing) / 4

                width: parent.width
                columns: 4
                spacing: 8

                BadgeToggle {
                    objectName: "In Field Toggle"
                    width: badges.cell
                    toggle: look.popUp.inFieldToggle
                    picture: look.popUp.IconOf(0)
                    text: QuendaText.Own.badgeIn
                }
                BadgeToggle {
                    objectName: "Out Field Toggle"
                    width: badges.cell
                    toggle: look.popUp.outFieldToggle
                    picture: look.popUp.IconOf(1)
                    text: QuendaText.Own.badgeOut
                }
                BadgeToggle {
                    objectName: "Captain Toggle"
                    width: badges.cell
                    toggle: look.popUp.captainToggle
                    picture: look.popUp.IconOf(6)
                    text: QuendaText.Own.badgeCaptain
                }
                BadgeToggle {
                    objectName: "Hurt Toggle"
                    width: badges.cell
                    toggle: look.popUp.hurtToggle
                    picture: look.popUp.IconOf(7)
                    text: QuendaText.Own.badgeHurt
                }
                BadgeCounter {
                    objectName: "Goal Counter"
                    width: badges.cell
                    counter: look.popUp.goalCounter
                    picture: look.popUp.IconOf(2)
                    name: QuendaText.Own.badgeGoals
                }
                BadgeCounter {
                    objectName: "Own Goal Counter"
                    width: badges.cell
                    counter: look.popUp.ownGoalCounter
                    picture: look.popUp.IconOf(3)
                    name: QuendaText.Own.badgeOwnGoals
                }
                BadgeCounter {
                    objectName: "Yellow Card Counter"
                    width: badges.cell
                    counter: look.popUp.yellowCardCounter
                    picture: look.popUp.IconOf(4)
                    name: QuendaText.Own.badgeYellowCards
                }
                BadgeCounter {
                    objectName: "Red Card Counter"
                    width: badges.cell
                    counter: look.popUp.redCardCounter
                    picture: look.popUp.IconOf(5)
                    name: QuendaText.Own.badgeRedCards
                }
            }
            Row {
                width: parent.width
                spacing: 8

                Rectangle {
                    objectName: "Bib Button"
                    width: turn.visible ? (parent.width - 8) / 2 : parent.width
                    height: Theme.touchSize
                    radius: Theme.radius
                    color: Theme.box
                    visible: look.popUp.showsToken

                    Row {
                        anchors.centerIn: parent
                        spacing: 10

                        Rectangle {
                            width: 26
                            height: 26
                            radius: 13
                            anchors.verticalCenter: parent.verticalCenter
                            color: look.popUp.bibColor
                            border.color: Theme.mute
                            border.width: 1

                            Icon {
                                anchors.centerIn: parent
                                visible: look.popUp.bibColor.a === 0
                                name: "close"
                                size: 16
                                color: Theme.mute
                            }
                        }
                        ThemedText {
                            text: QuendaText.BIB_LABEL
                            anchors.verticalCenter: parent.verticalCenter
                        }
                    }
                    TouchArea {
                        anchors.fill: parent
                        onClicked: look.popUp.BibButtonClicked()
                    }

                    Accessible.role: Accessible.Button
                    Accessible.name: QuendaText.BIB_LABEL
                    Accessible.onPressAction: look.popUp.BibButtonClicked()
                }
                Rectangle {
                    id: turn

                    objectName: "Rotate Button"
                    width: look.popUp.showsToken ? (parent.width - 8) / 2 : parent.width
                    height: Theme.touchSize
                    radius: Theme.radius
                    color: look.popUp.rotateButton.isActive ? Qt.alpha(Theme.accent, 0.25) : Theme.box
                    visible: look.popUp.canTurn

                    Row {
                        anchors.centerIn: parent
                        spacing: 8

                        Icon {
                            name: "rotate"
                            size: 20
                            anchors.verticalCenter: parent.verticalCenter
                        }
                        ThemedText {
                            text: QuendaText.Own.facing
                            anchors.verticalCenter: parent.verticalCenter
                        }
                        Icon {
                            name: look.popUp.rotateButton.isActive ? "chevron-up" : "chevron-down"
                            size: 16
                            color: Theme.mute
                            anchors.verticalCenter: parent.verticalCenter
                        }
                    }
                    PressArea {
                        anchors.fill: parent
                        button: look.popUp.rotateButton
                        name: QuendaText.Own.facing
                    }
                }
            }
            PushButton {
                objectName: "Substitute Button"
                width: parent.width
                text: QuendaText.SUBSTITUTION_TITLE
                onClicked: look.popUp.OnSubstitutePressed()
            }
            Loader {
                width: parent.width
                active: look.popUp.canTurn && look.popUp.rotateButton.isActive
                visible: active
                sourceComponent: BodyOrientationPanel {
                    popUp: look.popUp
                }
            }
            Rectangle {
                width: parent.width
                height: Math.max(Theme.touchSize, notes.height + 20)
                radius: Theme.radius
                color: Theme.box

                TouchArea {
                    objectName: "Notes Field"
                    anchors.fill: parent
                    onClicked: look.popUp.EditNotesButtonClicked()
                }
                ThemedText {
                    id: notes

                    anchors.left: parent.left
                    anchors.leftMargin: 12
                    anchors.right: edit.left
                    y: 12
                    horizontalAlignment: Text.AlignLeft
                    text: look.popUp.notes ? look.popUp.notes : QuendaText.NOTES_LABEL
                    color: look.popUp.notes ? Theme.text : Theme.mute
                    wrapMode: Text.Wrap
                }
                IconButton {
                    id: edit

                    objectName: "Edit Notes Button"
                    anchors.right: parent.right
                    icon: "pencil"
                    name: QuendaText.Own.editNotes
                    onClicked: look.popUp.EditNotesButtonClicked()
                }
            }
        }
    }
}

import QtQuick
import Veldrin

// The bar below the 3D view: as large as the main bar, whose place it takes. The teams stand where that has them.
Panel {
    id: bar

    required property Menu3DController menu
    required property MainButtons mainButtons // have the crests
    readonly property Menu3DButtonsController buttons: menu.buttons3DController

    // How the team looks. A word and a shirt say so; the crest says which team.
    component TeamButton: BarButton {
        id: team

        width: teams.teamWidth
        height: 48
        inRow: true
        name: text + ": " + QuendaText.APPEARANCE_LABEL

        Icon {
            anchors.right: parent.right
            anchors.rightMargin: 10
            anchors.verticalCenter: parent.verticalCenter
            name: "shirt"
            size: 20
            color: Qt.alpha(team.foreground, 0.65)
        }
    }
    component TagToggle: BarButton {
        width: teams.tagWidth
        height: 48
        inRow: true
        quiet: true
    }
    component MenuButton: BarButton {
        anchors.verticalCenter: parent.verticalCenter
    }

    Row {
        id: pages

        anchors.left: parent.left
        anchors.leftMargin: 2
        anchors.verticalCenter: parent.verticalCenter
        visible: bar.menu.hasAnimation

        Column {
            BarButton {
                objectName: "Edit Tab Toggle"
                height: 48
                quiet: !Theme.isOwn
                colors: Theme.tabButtons
                button: bar.menu.editTabToggle
                icon: "view-3d"
                name: QuendaText.Own.viewPage
            }
            BarButton {
                objectName: "Animation Tab Toggle"
                height: 48
                quiet: !Theme.isOwn
                colors: Theme.tabButtons
                button: bar.menu.animationTabToggle
                icon: "animation"
                name: QuendaText.Own.animationPage
            }
        }
        BarGap {
            anchors.verticalCenter: parent.verticalCenter
        }
    }
    Loader {
        anchors.left: pages.right
        anchors.verticalCenter: parent.verticalCenter
        visible: bar.menu.isAnimation
        active: visible || status === Loader.Ready
        sourceComponent: AnimationTab {
            tab: bar.menu.animation3DController
        }
    }
    Row {
        anchors.left: pages.visible ? pages.right : parent.left
        anchors.leftMargin: pages.visible ? 0 : 2
        anchors.verticalCenter: parent.verticalCenter
        visible: !bar.menu.isAnimation

        Grid {
            id: teams

            // Wide enough for the words of every language.
            readonly property real teamWidth: Math.max(96, home.implicitWidth, away.implicitWidth) + 28
            readonly property real tagWidth: Math.max(names.implicitWidth, numbers.implicitWidth)

            columns: 3

            TeamButton {
                id: home

                objectName: "Home Settings Button"
                button: bar.buttons.homeSettingsButton
                picture: bar.mainButtons.homeTeamLogo
                text: QuendaText.Own.homeTeam
            }
            TagToggle {
                id: names

                objectName: "Home Name Toggle"
                button: bar.buttons.homeNameToggle
                icon: "name-tag"
                text: QuendaText.NAME_LABEL
                name: QuendaText.Own.showName
            }
            TagToggle {
                id: numbers

                objectName: "Home Number Toggle"
                button: bar.buttons.homeNumberToggle
                icon: "number"
                text: QuendaText.NUM_LABEL
                name: QuendaText.Own.showNumber
            }
            TeamButton {
                id: away

                objectName: "Away Settings Button"
                button: bar.buttons.awaySettingsButton
                picture: bar.mainButtons.awayTeamLogo
                text: QuendaText.Own.awayTeam
            }
            TagToggle {
                objectName: "Away Name Toggle"
                button: bar.buttons.awayNameToggle
                icon: "name-tag"
                text: QuendaText.NAME_LABEL
                name: QuendaText.Own.showName
            }
            TagToggle {
                objectName: "Away Number Toggle"
                button: bar.buttons.awayNumberToggle
                icon: "number"
                text: QuendaText.NUM_LABEL
                name: QuendaText.Own.showNumber
            }
        }
        BarGap {
            anchors.verticalCenter: parent.verticalCenter
        }
        MenuButton {
            objectName: "Export Button"
            button: bar.buttons.exportButton
            icon: "export"
            text: QuendaText.EXPORT_LABEL
        }
        MenuButton {
            objectName: "Camera Button"
            button: bar.buttons.cameraButton
            icon: "camera"
            text: QuendaText.CAMERA_LABEL
        }
        MenuButton {
            objectName: "Scale Button"
            button: bar.buttons.scaleButton
            icon: "size"
            text: QuendaText.SCALE_LABEL
        }
        MenuButton {
            objectName: "Effects Button"
            button: bar.buttons.effectsButton
            icon: "effects"
            text: QuendaText.EFFECTS_LABEL
        }
        MenuButton {
            objectName: "Settings Button"
            button: bar.buttons.settingsButton
            icon: "settings"
            text: QuendaText.SETTINGS_LABEL
        }
        MenuButton {
            objectName: "Help Button"
            button: bar.buttons.helpButton
            icon: "help"
            text: QuendaText.HELP_LABEL
        }
    }
    Row {
        anchors.right: parent.right
        anchors.rightMargin: 2
        anchors.verticalCenter: parent.verticalCenter

        BarGap {
            anchors.verticalCenter: parent.verticalCenter
        }
        MenuButton {
            objectName: "Exit Button"
            button: bar.buttons.exitButton
            icon: QuendaText.isRightToLeft ? "exit-left" : "exit"
            text: QuendaText.EXIT_LABEL
        }
    }
}

import QtQuick
import Veldrin

DialogFrame {
    id: look

    required property HelpDialog dialog

    controller: dialog
    title: QuendaText.HELP_LABEL
    cancelText: ""

    component Entry: Rectangle {
        id: entry

        property string icon
        property string text
        property string about

        signal clicked

        width: parent.width
        height: about ? 72 : 56
        radius: Theme.radius
        color: area.containsMouse || area.pressed
             ? Qt.tint(Theme.box, Qt.rgba(Theme.text.r, Theme.text.g, Theme.text.b, 0.08)) : Theme.box

        Icon {
            id: sign

            anchors.left: parent.left
            anchors.leftMargin: 12
            anchors.verticalCenter: parent.verticalCenter
            name: entry.icon
        }
        Column {
            anchors.left: sign.right
            anchors.leftMargin: 16
            anchors.right: parent.right
            anchors.rightMargin: 12
            anchors.verticalCenter: parent.verticalCenter
            spacing: 2

            ThemedText {
                width: parent.width
                horizontalAlignment: Text.AlignLeft
                text: entry.text
                font.weight: Font.DemiBold
            }
            ThemedText {
                width: parent.width
                horizontalAlignment: Text.AlignLeft
                visible: entry.about
                text: entry.about
                wrapMode: Text.Wrap
                size: Theme.labelSize
                color: Theme.mute
            }
        }
        TouchArea {
            id: area

            anchors.fill: parent
            hoverEnabled: true
            onClicked: entry.clicked()
        }

        Accessible.role: Accessible.Button
        Accessible.name: text
        Accessible.description: about
        Accessible.onPressAction: clicked()
    }

    Column {
        width: parent.width
        spacing: 8

        Entry {
            objectName: "Tutorial Button"
            icon: "project"
            text: QuendaText.TUTORIAL_LABEL
            about: QuendaText.Own.aboutTutorial
            onClicked: look.dialog.TutorialButtonClicked()
        }
        Entry {
            objectName: "Videos Button"
            visible: QuendaText.Additional.LINK_VIDEO_TUTORIALS
            icon: "play"
            text: QuendaText.VIDEOS_LABEL
            onClicked: look.dialog.VideosButtonClicked()
        }
        Entry {
            objectName: "Webinars Button"
            visible: look.dialog.webinars
            icon: "formation"
            text: QuendaText.Own.webinars
            onClicked: look.dialog.WebinarsClicked()
        }
        Entry {
            objectName: "Contact Button"
            visible: QuendaText.Additional.CONTACT_LINK
            icon: "text"
            text: QuendaText.CONTACT_LABEL
            onClicked: look.dialog.ContactButtonClicked()
        }
        ThemedText {
            width: parent.width
            topPadding: 8
            text: QuendaText.Own.aboutSports.arg(QuendaText.Own["sport_" + look.dialog.sport])
            wrapMode: Text.Wrap
            size: Theme.labelSize
            color: Theme.mute
        }
        Grid {
            id: sports

            width: parent.width
            columns: 2
            spacing: 8

            Repeater {
                model: look.dialog.otherSports

                PushButton {
                    required property string modelData

                    readonly property string sport: QuendaText.Own["sport_" + modelData]

                    objectName: "Sport " + modelData
                    width: (sports.width - sports.spacing) / sports.columns
                    text: sport.charAt(0).toUpperCase() + sport.slice(1)
                    onClicked: look.dialog.SportClicked(modelData)
                }
            }
        }
    }
}

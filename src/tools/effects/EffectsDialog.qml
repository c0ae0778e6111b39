import QtQuick
import Veldrin

DialogFrame {
    id: look

    required property EffectsDialog dialog

    controller: dialog
    opacity: isOnTop ? 1 : 0 // it makes way for what it opens
    title: QuendaText.EFFECTS_LABEL
    helpTopic: QuickHelpController.EFFECTS
    contentWidth: 4 * 112 + 3 * 12
    cancelText: ""

    component Tile: Rectangle {
        id: tile

        required property DualButton button
        property string icon
        property string text

        width: 112
        height: 96
        radius: Theme.radius
        opacity: button.isInteractable ? 1 : 0.4
        color: area.pressed || area.containsMouse
             ? Qt.tint(Theme.box, Qt.rgba(Theme.text.r, Theme.text.g, Theme.text.b, 0.08)) : Theme.box

        Icon {
            anchors.horizontalCenter: parent.horizontalCenter
            y: 16
            name: tile.icon
            size: 36
        }
        ThemedText {
            anchors.horizontalCenter: parent.horizontalCenter
            width: Math.min(implicitWidth, parent.width - 8)
            y: 64
            text: tile.text
            font.weight: Font.DemiBold
            elide: Text.ElideRight
        }
        PressArea {
            id: area

            anchors.fill: parent
            button: tile.button
            name: tile.text
        }
    }

    TouchArea { // a tap beside the panel
        parent: look
        anchors.fill: parent
        z: -1
        onClicked: look.dialog.CancelButtonClicked()
    }
    Row {
        spacing: 12

        Tile {
            objectName: "Voronoi Button"
            button: look.dialog.voronoiButton
            icon: "zones"
            text: QuendaText.Own.zones
        }
        Tile {
            objectName: "Connectors Button"
            button: look.dialog.connectorsButton
            icon: "connectors"
            text: QuendaText.CONNECTORS_LABEL
        }
        Tile {
            objectName: "Godfinger Button"
            button: look.dialog.godfingerButton
            icon: "highlight"
            text: QuendaText.HIGHLIGHTS_LABEL
        }
        Tile {
            objectName: "Trails Button"
            button: look.dialog.trailsButton
            icon: "trail"
            text: QuendaText.TRAIL_LABEL
        }
    }
    ThemedText {
        topPadding: 12
        width: parent.width
        visible: !look.dialog.trailsButton.isInteractable
        text: QuendaText.Own.trailsMove
        size: Theme.labelSize
        color: Theme.mute
        wrapMode: Text.Wrap
    }
}

import QtQuick
import Veldrin

// The open list of a side, over that side: kinds of tokens, or jerseys. A tap beside it closes it.
KeyScope {
    id: list

    required property TeamSettingsSide side
    required property Item place // that it covers
    readonly property bool showsJerseys: side.openList === TeamSettingsSide.Jerseys
    property Item keysBefore: null

    anchors.fill: parent
    Component.onCompleted: {
        keysBefore = Window.activeFocusItem;
        takeKeys();
    }
    Component.onDestruction: keysBefore?.forceActiveFocus()

    component Action: TileButton {
        id: action

        property string icon
        property color tint: Theme.text

        Column {
            anchors.centerIn: parent
            width: parent.width - 8
            spacing: 4

            Icon {
                anchors.horizontalCenter: parent.horizontalCenter
                name: action.icon
                color: action.tint
            }
            ThemedText {
                width: parent.width
                horizontalAlignment: Text.AlignHCenter
                text: action.text
                size: Theme.labelSize
                color: action.tint
                wrapMode: Text.Wrap
            }
        }
    }

    Shield {
        onClicked: list.side.CloseList()
    }
    Panel {
        readonly property point origin: parent.width && parent.height ? list.place.mapToItem(list, 0, 0) : Qt.point(0, 0)

        x: origin.x - 8
        y: origin.y - 8
        width: list.place.width + 16
        height: tiles.height + 24
        border.color: Theme.line

        Grid {
            id: tiles

            readonly property real tileWidth: (parent.width - 24 - (columns - 1) * spacing) / columns

            x: 12
            y: 12
            columns: list.showsJerseys ? 4 : 3
            spacing: 8

            Repeater {
                model: list.side.choices

                TokenTile {
                    required property int index
                    required property var modelData

                    objectName: (list.showsJerseys ? "Jersey " : "Appearance ") + modelData.name
                    width: tiles.tileWidth
                    height: list.showsJerseys ? 74 : 132
                    token: modelData.token
                    hasTagRoom: !list.showsJerseys
                    text: list.showsJerseys ? "" : QuendaText.Own["token_" + modelData.name] ?? ""
                    name: text || (QuendaText.Own["jersey_" + modelData.name] ?? "")
                    isChosen: modelData.isChosen
                    onClicked: list.side.Choose(index)
                }
            }
            Action {
                objectName: "Custom Image Button"
                width: tiles.tileWidth
                height: list.side.hasOwnImage ? 62 : 132
                visible: !list.showsJerseys
                icon: "picture"
                text: list.side.hasOwnImage ? QuendaText.DialogLabels.TEAM_SETTINGS_CHANGE_CUSTOM
                                            : QuendaText.CHOOSE_IMAGE_LABEL
                onClicked: list.side.UploadCustomImageButtonClicked()
            }
            Action {
                objectName: "Remove Custom Image Button"
                width: tiles.tileWidth
                height: 62
                visible: !list.showsJerseys && list.side.hasOwnImage
                icon: "bin"
                tint: Theme.danger
                text: QuendaText.Repositories.REMOVE
                onClicked: list.side.OnRemoveCustomAppearanceImageClicked()
            }
        }
    }
}

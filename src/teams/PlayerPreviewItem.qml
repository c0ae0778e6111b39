import QtQuick
import Veldrin

// A player's tile in the strip below the board.
Item {
    id: tile

    required property int index
    required property var token
    required property string name
    required property bool isInField
    required property var leftBadges
    required property var rightBadges
    required property int goals
    required property int ownGoals
    required property TeamRoster roster
    required property bool isPointedAt
    readonly property color foreground: isInField ? Theme.playerNameColorInField : Theme.playerNameColorOffField

    component Badges: Column {
        id: badges

        property alias model: entries.model
        property bool isRight: false

        y: 4

        Repeater {
            id: entries

            Item {
                id: badge

                required property int modelData

                width: 18
                height: 18

                PictureView {
                    anchors.fill: parent
                    picture: tile.roster.IconOf(badge.modelData)
                }
                ThemedText {
                    anchors.verticalCenter: parent.verticalCenter
                    anchors.right: parent.left
                    text: badge.modelData === 2 ? tile.goals : badge.modelData === 3 ? tile.ownGoals : "" // the others are not counted
                    size: 12
                    font.weight: Font.Bold
                    color: "white"
                    style: Text.Outline
                    styleColor: "black"
                }
            }
        }
    }

    objectName: "Player " + index

    Rectangle {
        anchors.fill: parent
        anchors.margins: 2
        radius: Theme.radius
        color: tile.isInField ? Theme.playerInField : Theme.playerOffField
        opacity: tile.isPointedAt ? 0.8 : 1
    }
    PlayerPreview {
        x: 8
        y: 7
        width: parent.width - 16
        height: 62
        token: tile.token
    }
    ThemedText {
        x: 3
        y: parent.height - 10 - baselineOffset // Arabic has higher lines
        width: parent.width - 6
        horizontalAlignment: Text.AlignHCenter
        elide: Text.ElideRight
        text: tile.name
        size: 12
        fontSizeMode: Text.HorizontalFit
        minimumPixelSize: 10
        color: tile.foreground
    }
    Badges {
        x: 3
        model: tile.leftBadges
    }
    Badges {
        x: parent.width - width - 3
        model: tile.rightBadges
    }

    Accessible.role: Accessible.Button
    Accessible.name: name
}

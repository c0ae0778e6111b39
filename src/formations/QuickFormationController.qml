import QtQuick
import Veldrin

PopUpFrame {
    id: look

    required property QuickFormationController popUp
    readonly property real margin: Math.max(8, (parent.width - 1138) / 2) // no farther out than the bar

    objectName: "Quick Formation Pop Up"
    controller: popUp
    pointing: false // it stands above the whole bar
    x: Math.max(margin, Math.min(opener.x + opener.width / 2 - shownWidth / 2, parent.width - margin - shownWidth))
    y: parent.height - 116 - shownHeight
    width: tiles.width + 24
    height: tiles.height + 20

    Grid {
        id: tiles

        x: 12
        y: 12
        columns: Math.min(5, Math.ceil(look.popUp.formations.length / Math.ceil(look.popUp.formations.length / 5)))
        spacing: 4

        Repeater {
            model: look.popUp.formations

            Rectangle {
                id: tile

                required property int index
                required property string modelData

                objectName: "Formation " + modelData
                width: 136
                height: picture.height + 32
                radius: Theme.radius
                color: Qt.alpha(Theme.text, area.pressed ? 0.2 : area.containsMouse ? 0.1 : 0)

                PictureView {
                    id: picture

                    x: 4
                    y: 4
                    width: parent.width - 8
                    height: 84
                    picture: look.popUp.pictures[tile.index]
                }
                ThemedText {
                    anchors.horizontalCenter: parent.horizontalCenter
                    y: picture.y + picture.height + 4
                    text: tile.modelData
                }
                TouchArea {
                    id: area

                    anchors.fill: parent
                    hoverEnabled: true
                    onClicked: look.popUp.FormationClicked(tile.index)
                }

                Accessible.role: Accessible.Button
                Accessible.name: modelData
                Accessible.onPressAction: look.popUp.FormationClicked(index)
            }
        }
    }
}

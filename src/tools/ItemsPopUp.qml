import QtQuick
import Veldrin

PopUpFrame {
    id: look

    required property ItemsPopUp popUp

    // All at once, and no way out of it is long: on wide screens beside the field, else above the whole bar.
    readonly property bool isAside: parent.width > 1350
    readonly property int columns: isAside ? 4 : 18
    readonly property int rows: Math.ceil(popUp.items.length / columns)
    readonly property real margin: Math.max(8, (parent.width - 1138) / 2 - width - 8) // no farther out than the bar ends
    readonly property real cell: isAside ? Math.min(48, (parent.height - 142) / rows) : 55

    objectName: "Items Pop Up"
    controller: popUp
    pointing: !isAside
    x: !isAside ? (parent.width - width) / 2 : QuendaText.isRightToLeft ? margin : parent.width - width - margin
    y: (isAside ? parent.height - 116 : opener.y - gap) - height
    width: columns * cell + 18
    height: rows * cell + 18

    Rectangle {
        id: field

        anchors.fill: parent
        anchors.margins: 8
        radius: Theme.radius
        color: look.popUp.ground.a > 0 ? look.popUp.ground : Theme.box
    }
    Grid {
        x: 9
        y: 9
        columns: look.columns

        Repeater {
            model: look.popUp.items

            Rectangle {
                id: entry

                required property string modelData
                readonly property real lift: area.pressed ? 0.3 : area.containsMouse ? 0.15 : 0

                objectName: "Item " + modelData
                width: look.cell
                height: look.cell
                radius: Theme.radius
                color: field.color.hslLightness > 0.7 ? Qt.rgba(0, 0, 0, lift) : Qt.rgba(1, 1, 1, lift)

                PictureView {
                    anchors.fill: parent
                    anchors.margins: 6
                    picture: look.popUp.PictureOf(entry.modelData)
                }
                HintArea {
                    id: area

                    function place(mouse) {
                        return mapToItem(look.parent, mouse.x, mouse.y);
                    }
                    function tap() {
                        const middle = place({x: width / 2, y: height / 2});
                        look.popUp.ItemPressed(entry.modelData, middle);
                        look.popUp.ItemReleased(middle);
                        look.popUp.ItemClicked(entry.modelData);
                    }
                    anchors.fill: parent
                    hint: entry.Accessible.name
                    hasLongPress: true // the item is in hand already
                    onPressed: mouse => look.popUp.ItemPressed(entry.modelData, place(mouse))
                    onPositionChanged: mouse => look.popUp.ItemMoved(place(mouse))
                    onReleased: mouse => look.popUp.ItemReleased(place(mouse))
                    onClicked: look.popUp.ItemClicked(entry.modelData)
                }

                Accessible.role: Accessible.Button
                Accessible.name: QuendaText.Own["item_" + modelData]
                Accessible.onPressAction: area.tap()
            }
        }
    }
}

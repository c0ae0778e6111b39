import QtQuick
import Veldrin

PopUpFrame {
    id: look

    required property ItemsPopUp popUp

    objectName: "Items Pop Up"
    controller: popUp
    width: 5 * 60 + 16 // leaves the middle of the field free, where tapped items come to stand
    height: 6 * 60 + 30 + 16 // half a row says that there is more

    GridView {
        id: list

        anchors.fill: parent
        anchors.margins: 8
        cellWidth: 60
        cellHeight: 60
        clip: true
        boundsBehavior: Flickable.StopAtBounds
        model: look.popUp.items
        onVisibleChanged: if (visible) positionViewAtBeginning()
        onDraggingChanged: if (!dragging) look.popUp.ItemReleasedAfterScrolling()

        delegate: Item {
            id: entry

            required property string modelData

            objectName: "Item " + modelData
            width: 60
            height: 60

            Rectangle {
                anchors.fill: parent
                anchors.margins: 2
                radius: Theme.radius
                color: look.popUp.ground.a > 0 ? look.popUp.ground : Theme.box
            }
            PictureView {
                anchors.fill: parent
                anchors.margins: 8
                picture: look.popUp.PictureOf(entry.modelData)
            }
            MouseArea {
                id: area

                function place(mouse) {
                    return mapToItem(look.parent, mouse.x, mouse.y);
                }
                anchors.fill: parent
                onPressed: mouse => look.popUp.ItemPressed(entry.modelData, place(mouse))
                onReleased: mouse => look.popUp.ItemReleased(place(mouse))
            }

            Accessible.role: Accessible.Button
            Accessible.name: QuendaText.Own["item_" + modelData]
        }
    }
}

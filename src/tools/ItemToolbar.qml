import QtQuick
import Veldrin

ToolbarPanel {
    id: look

    required property ItemToolbar toolbar

    objectName: "Item Toolbar"
    controller: toolbar
}

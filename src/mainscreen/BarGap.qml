import QtQuick
import Veldrin

// Keeps the groups of a bar's buttons apart.
Item {
    width: 17
    height: 96

    Separator {
        anchors.centerIn: parent
        height: parent.height * 0.75
    }
}

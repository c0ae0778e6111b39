import QtQuick
import Veldrin
import Veldrin.Engine

Item {
    required property SoccerScript scene

    SceneView {
        anchors.fill: parent
    }
}

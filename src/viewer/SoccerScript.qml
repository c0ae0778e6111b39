import QtQuick
import Veldrin
import Veldrin.Engine

Item {
    id: look

    required property SoccerScript scene

    SceneView {
        anchors.fill: parent
    }
    ViewerToolbar {
        width: parent.width
        panel: look.scene.panel
    }
    Text {
        objectName: "Watermark"
        anchors.right: parent.right
        anchors.rightMargin: 12
        y: 4
        visible: look.scene.panel.hasWatermark
        text: "VELDRIN"
        color: "white"
        opacity: 0.7
        font.pixelSize: 20
        font.weight: Font.DemiBold
        font.letterSpacing: 3
    }
    DialogLayer {
        anchors.fill: parent
        visible: dialogs.smokescreenLevel >= 0 // its shade would fade away in the picture that it asked for
        dialogs: look.scene.dialogs
    }
}

import QtQuick
import Veldrin

DialogFrame {
    id: look

    required property NewFeatureDialog dialog

    controller: dialog
    title: dialog.title
    cancelText: ""

    Image {
        width: parent.width
        height: status === Image.Ready ? Math.min(240, width * implicitHeight / implicitWidth) : 0
        source: look.dialog.picture
        fillMode: Image.PreserveAspectFit
    }
    ThemedText {
        width: parent.width
        topPadding: 12
        text: look.dialog.description
        wrapMode: Text.Wrap
        lineHeight: 1.2
    }
}

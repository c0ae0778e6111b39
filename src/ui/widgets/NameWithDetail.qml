import QtQuick
import Veldrin

// A name, and below it what else there is to say of the same thing, in one line each. Both stand as near to each other
// in all scripts, however much room a font takes.
Item {
    property alias text: name.text
    property alias detail: more.text
    property alias elide: name.elide
    property bool strong: false

    implicitHeight: 40

    ThemedText {
        id: name

        anchors.baseline: parent.verticalCenter
        anchors.baselineOffset: -4
        width: parent.width
        horizontalAlignment: Text.AlignLeft
        elide: Text.ElideRight
        font.weight: parent.strong ? Font.DemiBold : Font.Normal
    }
    ThemedText {
        id: more

        anchors.baseline: name.baseline
        anchors.baselineOffset: 20
        width: parent.width
        horizontalAlignment: Text.AlignLeft
        elide: name.elide
        size: Theme.labelSize
        color: Theme.mute
    }
}

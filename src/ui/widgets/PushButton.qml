import QtQuick
import Veldrin

// A button with a word, for dialogs and panels; the one that goes on is `primary`.
Rectangle {
    id: look

    property string text
    property string icon
    property bool primary: false
    property bool isDangerous: false // it takes something away
    property var theme: Theme // whose colours it has
    property real leastWidth: 112
    property real margin: 20 // beside its words

    signal clicked

    implicitWidth: Math.max(leastWidth, content.implicitWidth + 2 * margin)
    implicitHeight: Theme.touchSize
    radius: Theme.radius
    opacity: enabled ? 1 : 0.4
    color: primary ? Qt.darker(theme.accent, area.pressed ? 1.2 : 1)
         : area.pressed || area.containsMouse ? Qt.tint(theme.box, Qt.rgba(theme.text.r, theme.text.g, theme.text.b, 0.08))
         : theme.box

    Row {
        id: content

        anchors.centerIn: parent
        spacing: 8

        Icon {
            visible: name
            name: look.icon
            size: 20
            color: words.color
            anchors.verticalCenter: parent.verticalCenter
        }
        ThemedText {
            id: words

            text: look.text
            font.weight: Font.DemiBold
            color: look.primary ? look.theme.onAccent : look.isDangerous ? look.theme.danger : look.theme.text
        }
    }
    TouchArea {
        id: area

        anchors.fill: parent
        hoverEnabled: true
        onPressed: Qt.inputMethod.commit() // a word that is still being typed counts
        onClicked: look.clicked()
    }

    Accessible.role: Accessible.Button
    Accessible.name: text
    Accessible.onPressAction: clicked()
}

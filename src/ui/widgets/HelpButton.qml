import QtQuick
import Veldrin

// Opens the video about what it stands on, and is hidden as long as there is none.
IconButton {
    property int topic: -1 // QuickHelpController.PITCH

    objectName: "Quick Help Button"
    visible: topic >= 0 && QuickHelpController.links[topic]
    icon: "help"
    name: QuendaText.HELP_LABEL
    onClicked: QuickHelpController.QuickHelpPressed(topic)
}

import QtQuick
import Veldrin

DialogFrame {
    id: look

    required property ConnectorsDialog dialog

    controller: dialog
    opacity: isOnTop ? 1 : 0 // it makes way for what it opens
    title: QuendaText.CONNECTORS_LABEL
    contentWidth: dialog.frameCount ? 688 : 512
    sideButtons: PushButton {
        objectName: "Add Connector Button"
        icon: "plus"
        text: QuendaText.ADD_LABEL
        onClicked: look.dialog.AddButtonClicked()
    }

    EffectList {
        dialog: look.dialog
        emptyText: QuendaText.Own.noConnectors
    }
}

import QtQuick
import Veldrin

DialogFrame {
    id: look

    required property TrailDialog dialog

    controller: dialog
    opacity: isOnTop ? 1 : 0 // it makes way for what it opens
    title: QuendaText.TRAIL_LABEL
    contentWidth: 512
    sideButtons: PushButton {
        objectName: "Add Trail Button"
        icon: "plus"
        text: QuendaText.ADD_LABEL
        onClicked: look.dialog.AddButtonClicked()
    }

    EffectList {
        dialog: look.dialog
        hasLength: true
        emptyText: QuendaText.Own.noTrails
    }
}

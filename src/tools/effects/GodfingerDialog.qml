import QtQuick
import Veldrin

DialogFrame {
    id: look

    required property GodfingerDialog dialog

    controller: dialog
    opacity: isOnTop ? 1 : 0 // it makes way for what it opens
    title: QuendaText.HIGHLIGHTS_LABEL
    contentWidth: dialog.frameCount ? 560 : 452
    sideButtons: PushButton {
        objectName: "Add Godfinger Button"
        icon: "plus"
        text: QuendaText.ADD_LABEL
        onClicked: look.dialog.AddButtonClicked()
    }

    EffectList {
        dialog: look.dialog
        emptyText: QuendaText.Own.noHighlights
    }
}

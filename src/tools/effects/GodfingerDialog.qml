import QtQuick
import Veldrin

DialogFrame {
    id: look

    required property GodfingerDialog dialog

    controller: dialog
    title: QuendaText.HIGHLIGHTS_LABEL
    contentWidth: dialog.frameCount ? 688 : 512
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

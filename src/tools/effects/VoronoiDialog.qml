import QtQuick
import Veldrin

DialogFrame {
    id: look

    required property VoronoiDialog dialog

    controller: dialog
    opacity: isOnTop ? 1 : 0 // it makes way for what it opens
    title: QuendaText.Own.zones
    contentWidth: dialog.frameCount ? 688 : 512
    sideButtons: PushButton {
        objectName: "Add Highlight Button"
        icon: "plus"
        text: QuendaText.Own.addGroup
        onClicked: look.dialog.AddButtonClicked()
    }

    ToggleRow {
        objectName: "Active Toggle"
        text: QuendaText.Own.showZones
        toggle: look.dialog.activeToggle
    }
    SettingRow {
        text: QuendaText.Own.zoneLines

        ColorButton {
            objectName: "Color Box"
            swatch: look.dialog.lineColor
            onClicked: look.dialog.OnColorClicked()
        }
    }
    EffectList {
        dialog: look.dialog
        emptyText: QuendaText.Own.noGroups
    }
}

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

        Item {
            objectName: "Color Box"
            width: Theme.touchSize
            height: Theme.touchSize

            Rectangle {
                anchors.centerIn: parent
                width: 28
                height: 28
                radius: 14
                color: look.dialog.lineColor
                border.color: Theme.mute
                border.width: 2
            }
            MouseArea {
                anchors.fill: parent
                onClicked: look.dialog.OnColorClicked()
            }

            Accessible.role: Accessible.Button
            Accessible.name: QuendaText.COLOR_LABEL
            Accessible.onPressAction: look.dialog.OnColorClicked()
        }
    }
    EffectList {
        dialog: look.dialog
        emptyText: QuendaText.Own.noGroups
    }
}

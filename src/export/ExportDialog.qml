import QtQuick
import Veldrin

DialogFrame {
    id: look

    required property ExportDialog dialog

    controller: dialog
    title: QuendaText.EXPORT_LABEL
    contentWidth: 4 * Math.max(160, tiles.count * 30)
    closable: true
    okText: ""
    cancelText: ""

    Row {
        id: tiles

        readonly property int count: 4 + look.dialog.canSendMail + look.dialog.hasPanorama
                                     + Boolean(look.dialog.onlineService) + look.dialog.hasRepositories
        readonly property real tileWidth: (width - count * 12 - 1) / count // and a line between them

        width: parent.width
        bottomPadding: 12
        spacing: 12

        ExportTile {
            objectName: "Export Image Button"
            width: tiles.tileWidth
            enabled: look.dialog.isStill
            icon: "picture"
            text: QuendaText.IMAGE_LABEL
            onClicked: look.dialog.ExportImageButtonClicked()
        }
        ExportTile {
            objectName: "Export Image360 Button"
            width: tiles.tileWidth
            visible: look.dialog.hasPanorama
            enabled: look.dialog.isStill
            icon: "panorama"
            text: QuendaText.Own.panorama
            onClicked: look.dialog.ExportImage360ButtonClicked()
        }
        ExportTile {
            objectName: "Export Video Button"
            width: tiles.tileWidth
            enabled: look.dialog.hasVideo
            icon: "video"
            text: QuendaText.VIDEO_LABEL
            onClicked: look.dialog.ExportVideoButtonClicked()
        }
        ExportTile {
            objectName: "Export Document Button"
            width: tiles.tileWidth
            enabled: look.dialog.isStill
            icon: "document"
            text: QuendaText.DOCUMENT_LABEL
            onClicked: look.dialog.ExportDocumentButtonClicked()
        }
        Rectangle { // what takes the whole project
            width: 1
            height: tiles.height - tiles.bottomPadding
            color: Theme.line
        }
        ExportTile {
            objectName: "Export Project Button"
            width: tiles.tileWidth
            icon: "copy"
            text: QuendaText.Own.exportProjectCopy
            onClicked: look.dialog.ExportProjectButtonClicked()
        }
        ExportTile {
            objectName: "Export Mail Button"
            width: tiles.tileWidth
            visible: look.dialog.canSendMail
            icon: "mail"
            text: QuendaText.Own.exportMail
            onClicked: look.dialog.ExportMailButtonClicked()
        }
        ExportTile {
            objectName: "Online Service Button"
            width: tiles.tileWidth
            visible: look.dialog.onlineService
            icon: "web"
            text: look.dialog.onlineService
            onClicked: look.dialog.ExportLumoClicked()
        }
        ExportTile {
            objectName: "Repositories Button"
            width: tiles.tileWidth
            visible: look.dialog.hasRepositories
            icon: "cloud"
            text: QuendaText.Own.onlineProjects
            onClicked: look.dialog.ExportToRepository()
        }
    }
    ThemedText {
        width: parent.width
        bottomPadding: 8
        visible: text
        horizontalAlignment: Text.AlignLeft
        wrapMode: Text.Wrap
        text: look.dialog.videoNote
        color: Theme.mute
    }
    SettingRow {
        text: QuendaText.DialogLabels.EXPORT_PRESETS_LABEL
        visible: !look.dialog.is3D

        ComboBoxField {
            objectName: "Presets Combobox"
            list: look.dialog.presetsCombo
        }
    }
    SettingRow {
        text: QuendaText.Own.exportImageShape
        visible: look.dialog.canTurn

        SideSwitch {
            objectName: "Vertical Image Toggle"
            toggle: look.dialog.verticalImageToggle
            options: [QuendaText.Own.upright, QuendaText.Own.lying]
            segmentWidth: 105
        }
    }
    SettingRow {
        text: QuendaText.Own.exportVideoShape
        visible: look.dialog.canTurn && look.dialog.hasVideo

        SideSwitch {
            objectName: "Vertical Video Toggle"
            toggle: look.dialog.verticalVideoToggle
            options: [QuendaText.Own.upright, QuendaText.Own.lying]
            segmentWidth: 105
        }
    }
    SettingRow {
        id: quality

        text: QuendaText.DialogLabels.SETTINGS_QUALITY_SETTINGS
        separated: false

        TouchArea {
            parent: quality
            anchors.fill: parent
            z: -1
            onClicked: look.dialog.SettingsButtonClick()
        }
        IconButton {
            objectName: "Quality Button"
            icon: QuendaText.isRightToLeft ? "chevron-left" : "chevron-right"
            name: quality.text
            onClicked: look.dialog.SettingsButtonClick()
        }
    }
}

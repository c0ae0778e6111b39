import QtQuick
import Veldrin

// What concerns the whole project and program.
Row {
    id: panel

    required property MenuButtons buttons
    property real room: Infinity

    // Some languages need more than small screens have.
    readonly property bool isNarrow: {
        let needed = 0;
        for (const part of Array.from(visibleChildren))
            needed += part.text ? Math.max(60, metrics.advanceWidth(part.text) + 12) : part.width;
        return needed > room;
    }

    height: 96

    component MenuButton: BarButton {
        anchors.verticalCenter: parent.verticalCenter
        narrow: panel.isNarrow
    }

    FontMetrics {
        id: metrics

        font.pixelSize: Theme.labelSize
    }

    MenuButton {
        objectName: "New Project Button"
        button: panel.buttons.newProjectButton
        icon: "new"
        text: QuendaText.NEW_PROJECT_LABEL
    }
    MenuButton {
        objectName: "Open Button"
        button: panel.buttons.openButton
        icon: "open"
        text: QuendaText.OPEN_LABEL
    }
    MenuButton {
        objectName: "Save Button"
        button: panel.buttons.saveButton
        icon: "save"
        text: QuendaText.SAVE_LABEL
    }
    MenuButton {
        objectName: "Save As Button"
        button: panel.buttons.saveAsButton
        icon: "save-as"
        text: QuendaText.SAVE_AS_LABEL
    }
    BarGap {
        anchors.verticalCenter: parent.verticalCenter
    }
    MenuButton {
        objectName: "Boards Button"
        button: panel.buttons.boardButton
        icon: "boards"
        text: QuendaText.BOARDS_LABEL
    }
    MenuButton {
        objectName: "Field Button"
        button: panel.buttons.fieldButton
        icon: "field"
        text: QuendaText.FIELD_LABEL
    }
    MenuButton {
        objectName: "Export Button"
        button: panel.buttons.exportButton
        icon: "export"
        text: QuendaText.EXPORT_LABEL
    }
    BarGap {
        anchors.verticalCenter: parent.verticalCenter
    }
    MenuButton {
        objectName: "Settings Button"
        button: panel.buttons.settingsButton
        icon: "settings"
        text: QuendaText.SETTINGS_LABEL
    }
    MenuButton {
        objectName: "Help Button"
        button: panel.buttons.helpButton
        icon: "help"
        text: QuendaText.HELP_LABEL
    }
    MenuButton {
        objectName: "Video Analysis Button"
        visible: panel.buttons.hasVideoAnalysis
        button: panel.buttons.videoAnalysisButton
        icon: "video-analysis"
        text: QuendaText.Own.videoAnalysis
    }
}

import QtQuick
import Veldrin

// What concerns the whole project and program.
Row {
    id: panel

    required property MenuButtons buttons
    required property real room

    // Words that are longer than the English ones need two lines on small screens.
    readonly property bool isTight: {
        let width = 0;
        for (let i = 0; i < children.length; ++i) {
            const child = children[i];
            if (child.visible)
                width += child.words ? Math.max(60, Math.ceil(metrics.advanceWidth(child.words)) + 12) : child.width;
        }
        return width > room;
    }

    height: 96

    FontMetrics {
        id: metrics

        font.pixelSize: Theme.labelSize
    }

    Timer {
        id: justSaved

        interval: 1000
    }
    Connections {
        target: panel.buttons

        function onSaved() {
            justSaved.restart();
        }
    }

    component MenuButton: BarButton {
        anchors.verticalCenter: parent.verticalCenter
        tight: panel.isTight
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
        icon: justSaved.running ? "check" : "save"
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
        objectName: "View 3D Button"
        button: panel.buttons.view3DButton
        icon: "view-3d"
        text: QuendaText.THREED_LABEL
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
        objectName: "Repositories Button"
        visible: panel.buttons.hasRepositories
        button: panel.buttons.lumoraButton
        icon: "cloud"
        text: QuendaText.Own.onlineProjects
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

import QtQuick
import Veldrin

// What the tools tab shows: one of two pages, for editing and for animations.
Row {
    id: look

    required property ToolsMenu tools

    Column {
        BarButton {
            objectName: "Edit Tab Toggle"
            height: 48
            quiet: true
            button: look.tools.editTabToggle
            icon: "pencil"
            name: QuendaText.Own.editPage
        }
        BarButton {
            objectName: "Animation Tab Toggle"
            height: 48
            quiet: true
            button: look.tools.animationTabToggle
            icon: "animation"
            name: QuendaText.Own.animationPage
        }
    }
    BarGap {}
    Loader {
        visible: !look.tools.isAnimation
        active: visible || status === Loader.Ready
        sourceComponent: EditTab {
            tab: look.tools.editTabController
        }
    }
    Loader {
        visible: look.tools.isAnimation
        active: visible || status === Loader.Ready
        sourceComponent: AnimationTab {
            tab: look.tools.animationTabController
        }
    }
}

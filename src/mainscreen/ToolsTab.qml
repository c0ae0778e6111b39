import QtQuick
import Veldrin

// What the tools tab shows: one of two pages, for editing and for animations.
Row {
    id: look

    required property ToolsMenu tools
    required property real room

    // The words of both pages, where they leave enough room: a page that nobody opened yet is about as wide as this.
    readonly property real widestPage: Math.max(640, edit.width, animation.width)
    readonly property bool hasWords: room - widestPage - 17 >= pages.widestButton

    Column {
        id: pages

        readonly property real widestButton: 50 + Math.ceil(Math.max(
            metrics.advanceWidth(QuendaText.Own.drawLabel), metrics.advanceWidth(QuendaText.Own.animationPage)))

        FontMetrics {
            id: metrics

            font.pixelSize: Theme.labelSize
        }
        BarButton {
            objectName: "Edit Tab Toggle"
            width: look.hasWords && Theme.showButtonText ? pages.widestButton : Theme.touchSize
            height: 48
            inRow: true
            quiet: !Theme.isOwn
            colors: Theme.tabButtons
            button: look.tools.editTabToggle
            icon: "pencil"
            text: look.hasWords ? QuendaText.Own.drawLabel : ""
            name: QuendaText.Own.editPage
        }
        BarButton {
            objectName: "Animation Tab Toggle"
            width: look.hasWords && Theme.showButtonText ? pages.widestButton : Theme.touchSize
            height: 48
            inRow: true
            quiet: !Theme.isOwn
            colors: Theme.tabButtons
            button: look.tools.animationTabToggle
            icon: "animation"
            text: look.hasWords ? QuendaText.Own.animationPage : ""
            name: QuendaText.Own.animationPage
        }
    }
    BarGap {}
    Loader {
        id: edit

        visible: !look.tools.isAnimation
        active: visible || status === Loader.Ready
        sourceComponent: EditTab {
            tab: look.tools.editTabController
        }
    }
    Loader {
        id: animation

        visible: look.tools.isAnimation
        active: visible || status === Loader.Ready
        sourceComponent: AnimationTab {
            tab: look.tools.animationTabController
        }
    }
    HelpButton {
        readonly property real rest: look.room - pages.width - 17 - edit.width

        topic: QuickHelpController.EDIT
        visible: !look.tools.isAnimation && !!QuickHelpController.links[topic] && rest >= width
    }
}

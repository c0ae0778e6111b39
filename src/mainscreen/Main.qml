import QtQuick
import Veldrin
import Veldrin.Engine

// The window's root: the board, the interface over it, and what is being dragged out of the interface above both.
Item {
    id: window

    required property HUDFPS hud
    required property UIMaster ui

    SceneView {
        anchors.fill: parent
    }

    // Laid out in units of the reference screen, 1024 x 768, and scaled as one; wide screens gain room.
    Item {
        id: interfaceLayer

        scale: Math.min(window.width / 1024, window.height / 768)
        transformOrigin: Item.TopLeft
        width: window.width / scale
        height: window.height / scale

        Loader {
            active: window.ui.finishPolyShown || status === Loader.Ready
            sourceComponent: FinishPolygonButton {
                ui: window.ui
            }
        }
        Loader {
            active: window.ui.textKeyboard.isOpen
            sourceComponent: BoardTextField {
                keyboard: window.ui.textKeyboard
            }
        }
        Loader {
            anchors.fill: parent
            active: window.ui.mainButtons.isShown || status === Loader.Ready // from when there is a board
            visible: window.ui.barsShown
            sourceComponent: MainScreen {
                ui: window.ui
            }
        }
        ToolbarLayer {
            anchors.fill: parent
            visible: window.ui.barsShown
            toolbars: window.ui.toolbars
        }
        PopUpLayer {
            anchors.fill: parent
            popUps: window.ui.popUps
            dialogs: window.ui.dialogs
            place: dialogLayer
        }
        DialogLayer {
            id: dialogLayer

            anchors.fill: parent
            dialogs: window.ui.dialogs
        }
        Shield {
            objectName: "activityBlocker"
            visible: window.ui.blocked && !window.ui.activityIndicator.givesWay
        }
        Loader {
            anchors.fill: parent
            active: window.ui.activityIndicator.isShowing || status === Loader.Ready
            sourceComponent: ActivitySign {
                indicator: window.ui.activityIndicator
            }
        }
        Loader {
            anchors.fill: parent
            active: Hints.control || status === Loader.Ready
            source: "HintView.qml"
        }
        Loader {
            readonly property bool isWanted: window.ui.debugDialog.isShown

            anchors.fill: parent
            onIsWantedChanged: isWanted ? setSource("DebugPanel.qml", {dialog: window.ui.debugDialog}) : setSource("")
        }
        Loader {
            readonly property ScreenDebugLog log: window.ui.debugDialog.screenLog

            anchors.fill: parent
            onLogChanged: log ? setSource("ScreenDebugLog.qml", {log: log}) : setSource("")
        }
        Loader {
            active: window.hud.shown
            sourceComponent: FrameRateWindow {
                hud: window.hud
            }
        }
    }

    SceneView {
        anchors.fill: parent
        camera: "Gui Camera"
        opacity: window.ui.dragTakesOff ? 0.5 : 1
    }
    SceneView {
        anchors.fill: parent
        camera: "Drag Camera"
        opacity: window.ui.dragTakesOff ? 0.5 : 1
    }
}

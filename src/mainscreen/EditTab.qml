import QtQuick
import Veldrin

// The tools for drawing and editing, in two rows: above what draws, below how the line looks.
Row {
    id: panel

    required property EditTabController tab

    component Tool: BarButton {
        height: 48
    }
    component Option: Tool {
        quiet: true
    }

    Column {
        Row {
            Tool {
                objectName: "Move Toggle"
                button: panel.tab.moveToggle
                icon: "move"
                name: QuendaText.Own.move
            }
            Tool {
                objectName: "Free Drawing Toggle"
                button: panel.tab.freeDrawingToggle
                icon: "free-line"
                name: QuendaText.Own.freeLine
            }
            Tool {
                objectName: "Line Toggle"
                button: panel.tab.lineToggle
                icon: "line"
                name: QuendaText.Own.line
            }
            Tool {
                objectName: "Curve Toggle"
                button: panel.tab.curveToggle
                icon: "curve"
                name: QuendaText.Own.curve
            }
            Tool {
                objectName: "Shape Toggle"
                button: panel.tab.shapeToggle
                icon: "shapes"
                name: QuendaText.Own.shape
            }
        }
        Row {
            opacity: panel.tab.isDrawing ? 1 : 0.4

            Option {
                objectName: "Circle Toggle"
                visible: panel.tab.drawsShape
                button: panel.tab.circleToggle
                icon: "circle"
                name: QuendaText.Own.circle
            }
            Option {
                objectName: "Rectangle Toggle"
                visible: panel.tab.drawsShape
                button: panel.tab.rectangleToggle
                icon: "rectangle"
                name: QuendaText.Own.rectangle
            }
            Option {
                objectName: "Poly Toggle"
                visible: panel.tab.drawsShape
                button: panel.tab.polyToggle
                icon: "polygon"
                name: QuendaText.Own.polygon
            }
            Option {
                objectName: "Shaded Toggle"
                visible: panel.tab.drawsShape
                button: panel.tab.shadedToggle
                icon: "shaded"
                name: QuendaText.Own.shaded
            }
            Option {
                objectName: "Dashed Toggle"
                button: panel.tab.dashedToggle
                icon: "dashed"
                name: QuendaText.Own.dashed
            }
            Option {
                objectName: "Double Line Toggle"
                visible: !panel.tab.drawsShape
                button: panel.tab.doubleLineToggle
                icon: "double"
                name: QuendaText.Own.doubleLine
            }
            Option {
                objectName: "Arrow Sin Toggle"
                visible: !panel.tab.drawsShape
                button: panel.tab.arrowSinToggle
                icon: "wavy"
                name: QuendaText.Own.wavyLine
            }
            Option {
                objectName: "Arrow Straight Toggle"
                visible: !panel.tab.drawsShape
                button: panel.tab.arrowStraightToggle
                icon: "arrow"
                name: QuendaText.Own.arrow
            }
            Option {
                objectName: "Arrow Block Toggle"
                visible: !panel.tab.drawsShape
                button: panel.tab.arrowBlockToggle
                icon: "screen"
                name: QuendaText.Own.screen
            }
        }
    }
    BarGap {}
    Column {
        Row {
            Tool {
                objectName: "Color Toggle"
                button: panel.tab.colorToggle
                name: QuendaText.COLOR_LABEL

                Rectangle {
                    anchors.centerIn: parent
                    width: 28
                    height: 28
                    radius: 14
                    color: panel.tab.inkColor
                    border.color: Theme.text
                    border.width: 2
                }
            }
            Tool {
                objectName: "Eraser Toggle"
                button: panel.tab.eraserToggle
                icon: "eraser"
                name: QuendaText.Own.eraser
            }
            Tool {
                objectName: "Erase All Button"
                button: panel.tab.eraseAllButton
                icon: "bin"
                foreground: Qt.alpha(Theme.danger, button.isInteractable ? 1 : 0.4)
                name: QuendaText.Own.eraseAll
            }
        }
        Row {
            opacity: panel.tab.isDrawing ? 1 : 0.4

            Option {
                objectName: "Thick Small Toggle"
                button: panel.tab.thickSmallToggle
                icon: "width-small"
                name: QuendaText.Own.thinLine
            }
            Option {
                objectName: "Thick Medium Toggle"
                button: panel.tab.thickMediumToggle
                icon: "width-medium"
                name: QuendaText.Own.mediumLine
            }
            Option {
                objectName: "Thick Large Toggle"
                button: panel.tab.thickLargeToggle
                icon: "width-big"
                name: QuendaText.Own.thickLine
            }
        }
    }
    BarGap {}
    Column {
        BarButton {
            id: items

            objectName: "Items Toggle"
            width: Math.max(96, implicitWidth, texts.implicitWidth)
            height: 48
            inRow: true
            button: panel.tab.itemsToggle
            icon: "items"
            text: QuendaText.ITEMS_LABEL
        }
        BarButton {
            id: texts

            objectName: "Text Button"
            width: items.width
            height: 48
            inRow: true
            button: panel.tab.textButton
            icon: "text"
            text: QuendaText.TEXT_LABEL
        }
    }
    Column {
        BarButton {
            id: notes

            objectName: "Notes Button"
            width: Math.max(96, implicitWidth, effects.implicitWidth)
            height: 48
            inRow: true
            button: panel.tab.notesButton
            icon: "notes"
            text: QuendaText.NOTES_LABEL
        }
        BarButton {
            id: effects

            objectName: "Effects Button"
            width: notes.width
            height: 48
            inRow: true
            button: panel.tab.effectsButton
            icon: "effects"
            text: QuendaText.EFFECTS_LABEL
        }
    }
}

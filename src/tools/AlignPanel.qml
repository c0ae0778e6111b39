import QtQuick
import Veldrin

PopUpFrame {
    id: look

    required property AlignPanel popUp

    controller: popUp
    width: rows.width + 16
    height: rows.height + 16

    component Way: IconButton {
        width: 52
        height: 48
        size: 24
        color: Theme.text
    }

    Column {
        id: rows

        x: 8
        y: 8

        Row {
            LayoutMirroring.enabled: false // the left is on the left in every language

            Way {
                objectName: "Align Left Button"
                icon: "edge-left"
                name: QuendaText.Own.alignLeft
                onClicked: look.popUp.toolbar.AlignObjectsHorizontal(ItemToolbar.TOP_OR_LEFT)
            }
            Way {
                objectName: "Align Center Button"
                icon: "middle-across"
                name: QuendaText.Own.alignCenter
                onClicked: look.popUp.toolbar.AlignObjectsHorizontal(ItemToolbar.CENTER)
            }
            Way {
                objectName: "Align Right Button"
                icon: "edge-right"
                name: QuendaText.Own.alignRight
                onClicked: look.popUp.toolbar.AlignObjectsHorizontal(ItemToolbar.BOTTOM_OR_RIGHT)
            }
            Way {
                objectName: "Distribute Horizontal Button"
                icon: "spread-across"
                name: QuendaText.Own.distributeHorizontal
                enabled: look.popUp.toolbar.canAlignSpace
                onClicked: look.popUp.toolbar.AlignObjectsDistance(false)
            }
        }
        Row {
            LayoutMirroring.enabled: false

            Way {
                objectName: "Align Top Button"
                icon: "edge-top"
                name: QuendaText.Own.alignTop
                onClicked: look.popUp.toolbar.AlignObjectsVertical(ItemToolbar.TOP_OR_LEFT)
            }
            Way {
                objectName: "Align Middle Button"
                icon: "middle-upright"
                name: QuendaText.Own.alignMiddle
                onClicked: look.popUp.toolbar.AlignObjectsVertical(ItemToolbar.CENTER)
            }
            Way {
                objectName: "Align Bottom Button"
                icon: "edge-bottom"
                name: QuendaText.Own.alignBottom
                onClicked: look.popUp.toolbar.AlignObjectsVertical(ItemToolbar.BOTTOM_OR_RIGHT)
            }
            Way {
                objectName: "Distribute Vertical Button"
                icon: "spread-upright"
                name: QuendaText.Own.distributeVertical
                enabled: look.popUp.toolbar.canAlignSpace
                onClicked: look.popUp.toolbar.AlignObjectsDistance(true)
            }
        }
    }
}

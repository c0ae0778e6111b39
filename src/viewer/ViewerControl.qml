import QtQuick
import QtQuick.Window
import Veldrin

// One control of the viewer's toolbar, whatever its kind.
Item {
    id: control

    required property ViewerPanel panel
    required property int index
    required property string name
    required property string tip
    required property int kind
    required property rect place
    required property bool isOn
    required property string icon
    required property int iconSize
    required property int iconTurn
    required property var logo

    readonly property bool isPressable: ![ViewerPanel.PICTURE, ViewerPanel.FRAME, ViewerPanel.LOGO,
        ViewerPanel.SLIDER].includes(kind)

    signal pointed(point place)

    /// Icons are made for the rest of the interface, which is scaled.
    function pixels(size) {
        return Qt.size(size * Screen.devicePixelRatio, size * Screen.devicePixelRatio);
    }

    objectName: name
    x: place.x
    y: place.y
    width: place.width
    height: place.height
    visible: width > 0

    Loader {
        anchors.fill: parent
        sourceComponent: control.kind === ViewerPanel.PICTURE ? pitch
                         : control.kind === ViewerPanel.FRAME ? frame
                         : control.kind === ViewerPanel.LOGO ? logoPicture
                         : control.kind === ViewerPanel.SLIDER ? slider : glyph
    }
    TouchArea {
        id: area

        readonly property bool isHeld: pressed && containsMouse

        anchors.fill: parent
        enabled: control.tip
        hoverEnabled: true
        onContainsMouseChanged: containsMouse ? control.panel.PointAt(control.index)
                                              : control.panel.LeaveAlone(control.index)
        onPositionChanged: mouse => control.pointed(mapToItem(control.parent, mouse.x, mouse.y))
        onEntered: control.pointed(mapToItem(control.parent, mouseX, mouseY))
        onIsHeldChanged: if (control.isPressable) control.panel.Hold(control.index, isHeld)
        onClicked: if (control.isPressable) control.panel.Click(control.index)
    }
    Component {
        id: glyph

        Item {
            Rectangle {
                anchors.centerIn: parent
                width: parent.width
                height: Math.min(parent.height, control.iconSize + 6)
                radius: 4
                color: control.isOn ? Theme.accent : area.containsMouse ? Theme.box : "transparent"
            }
            Icon {
                anchors.centerIn: parent
                name: control.icon
                size: control.iconSize
                rotation: control.iconTurn
                sourceSize: control.pixels(size)
                color: control.isOn ? Theme.onAccent : Theme.text
            }
        }
    }
    Component {
        id: pitch

        // The cameras stand round it.
        Item {
            Rectangle {
                anchors.fill: parent
                anchors.margins: 5
                color: "transparent"
                border.color: Theme.line
                radius: 2

                Rectangle {
                    anchors.horizontalCenter: parent.horizontalCenter
                    width: 1
                    height: parent.height
                    color: Theme.line
                }
            }
        }
    }
    Component {
        id: frame

        Rectangle {
            color: "transparent"
            border.color: Theme.line
            radius: 6
        }
    }
    Component {
        id: logoPicture

        Item {
            PictureView {
                id: sent

                anchors.fill: parent
                anchors.margins: 2
                picture: control.logo
            }
            Icon {
                anchors.centerIn: parent
                name: "shirt"
                sourceSize: control.pixels(size)
                color: Theme.mute
                visible: sent.isEmpty
            }
        }
    }
    Component {
        id: slider

        ValueSlider {
            anchors.verticalCenter: parent.verticalCenter
            width: parent.width
            height: 24
            from: 90
            to: 20
            value: control.panel.fieldOfView
            onMoved: control.panel.fieldOfView = value
        }
    }

    Accessible.ignored: !control.tip
    Accessible.role: Accessible.Button
    Accessible.name: control.tip
    Accessible.onPressAction: control.panel.Click(control.index)
}

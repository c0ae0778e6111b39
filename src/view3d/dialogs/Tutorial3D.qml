import QtQuick
import Veldrin

// Four moving pictures, each of something that fingers do there and back. They begin one after the other, so that the
// eye can follow.
DialogFrame {
    id: look

    required property Tutorial3D dialog

    controller: dialog
    title: QuendaText.Own.tutorial3D
    helpTopic: QuickHelpController.HELP_3D_NAV
    contentWidth: 880
    cancelText: ""

    property real time: 0
    readonly property real wordsHeight: Math.max(turning.wordsHeight, zooming.wordsHeight, moving.wordsHeight, tapping.wordsHeight)

    NumberAnimation on time {
        from: 0
        to: 1
        duration: 8000
        loops: Animation.Infinite
        running: look.visible
    }

    function smooth(value) {
        const part = Math.max(0, Math.min(value, 1));
        return part * part * (3 - 2 * part);
    }

    // A fingertip on the glass.
    component Finger: Rectangle {
        property point place // from the middle of the picture
        property real touch: 0

        x: parent.width / 2 + place.x - width / 2
        y: parent.height / 2 + place.y - height / 2
        width: 34
        height: 34
        radius: 17
        scale: 1.3 - 0.3 * touch
        opacity: touch
        color: Qt.rgba(1, 1, 1, 0.5)
        border.color: "white"
        border.width: 2

        Rectangle {
            anchors.fill: parent
            anchors.margins: -2
            radius: width / 2
            color: "transparent"
            border.color: Qt.rgba(0, 0, 0, 0.3)
            border.width: 2
        }
    }

    // A small 3D view, and below it what it shows.
    component Lesson: Column {
        id: lesson

        required property int turn // when it begins
        property string title
        property string text
        property string mouse
        default property alias fingers: glass.data
        readonly property alias wordsHeight: words.implicitHeight

        // What the gesture has done, there and back, and how firmly fingers touch.
        readonly property real phase: (look.time + 1 - turn / 4) % 1
        readonly property real half: phase * 2 % 1
        readonly property bool isBack: phase >= 0.5
        readonly property real way: look.smooth((half - 0.2) / 0.4)
        readonly property real done: isBack ? 1 - way : way
        readonly property real touch: look.smooth((half - 0.04) / 0.1) * (1 - look.smooth((half - 0.64) / 0.1))

        // The view.
        property real yaw: 0
        property real zoom: 1
        property point shift // of the field, in its own units
        property point player: Qt.point(0, 0)
        property real chosen: 0
        property var figure: look.dialog.figures[Math.round((yaw / look.dialog.largestYaw + 1) / 2 * (look.dialog.figures.length - 1))]
        readonly property real tilt: 0.6

        width: (look.contentWidth - 48) / 4
        spacing: 4

        Rectangle {
            id: view

            width: parent.width
            height: 156
            color: look.dialog.ground
            clip: true

            Item {
                x: parent.width / 2
                y: parent.height / 2 + 16
                transform: Scale { xScale: lesson.zoom; yScale: lesson.zoom * lesson.tilt }

                Item {
                    rotation: -lesson.yaw

                    PictureView {
                        x: lesson.shift.x - width / 2
                        y: lesson.shift.y - height / 2
                        width: 340
                        height: 250
                        isFixed: true
                        picture: look.dialog.field
                    }
                }
                Item {
                    x: lesson.shift.x + lesson.player.x
                    y: lesson.shift.y + lesson.player.y

                    Rectangle { // his shadow
                        x: -12
                        y: -11
                        width: 30
                        height: 22
                        radius: 11
                        color: Qt.rgba(0, 0, 0, 0.25)
                    }
                    Rectangle {
                        anchors.centerIn: parent
                        width: 46
                        height: 46
                        radius: 23
                        color: Qt.alpha(look.dialog.teamColor, 0.6)
                        border.color: "white"
                        border.width: 3
                        opacity: lesson.chosen
                    }
                }
            }
            PictureView {
                x: parent.width / 2 + (lesson.shift.x + lesson.player.x) * lesson.zoom - width / 2
                y: parent.height / 2 + 16 + (lesson.shift.y + lesson.player.y) * lesson.zoom * lesson.tilt - height + 6
                width: 80
                height: 104
                transformOrigin: Item.Bottom
                scale: lesson.zoom * 0.7
                isFixed: true
                picture: lesson.figure ?? look.dialog.posed
            }
            Item {
                id: glass

                anchors.fill: parent
            }
            Rectangle { // rounds the corners; a little over the edges, where moving things would flicker
                anchors.fill: parent
                anchors.margins: 1 - border.width
                radius: Theme.radius + border.width - 1
                color: "transparent"
                border.color: Theme.surface
                border.width: 8
            }
        }
        Item {
            width: 1
            height: 4
        }
        ThemedText {
            width: parent.width
            horizontalAlignment: Text.AlignLeft
            text: lesson.title
            font.weight: Font.DemiBold
        }
        ThemedText {
            id: words

            width: parent.width
            height: look.wordsHeight + 6
            horizontalAlignment: Text.AlignLeft
            text: lesson.text
            wrapMode: Text.Wrap
        }
        ThemedText {
            width: parent.width
            horizontalAlignment: Text.AlignLeft
            text: lesson.mouse
            wrapMode: Text.Wrap
            size: Theme.labelSize
            color: Theme.mute
        }
    }

    Row {
        spacing: 16

        Lesson {
            id: turning

            turn: 0
            title: QuendaText.Own.turnView
            text: QuendaText.Own.turnViewTouch
            mouse: QuendaText.Own.turnViewMouse
            yaw: look.dialog.largestYaw * (2 * done - 1)

            Finger {
                place: Qt.point(110 * turning.done - 55, 46)
                touch: turning.touch
            }
        }
        Lesson {
            id: zooming

            turn: 1
            title: QuendaText.Own.zoomView
            text: QuendaText.Own.zoomViewTouch
            mouse: QuendaText.Own.zoomViewMouse
            zoom: 0.7 + 0.6 * done

            Finger {
                place: Qt.point(22 + 40 * zooming.done, -14 - 32 * zooming.done)
                touch: zooming.touch
            }
            Finger {
                place: Qt.point(-22 - 40 * zooming.done, 14 + 32 * zooming.done)
                touch: zooming.touch
            }
        }
        Lesson {
            id: moving

            turn: 2
            title: QuendaText.Own.moveView
            text: QuendaText.Own.moveViewTouch
            mouse: QuendaText.Own.moveViewMouse
            shift: Qt.point(80 * done - 40, 20 - 40 * done)

            Finger {
                place: Qt.point(moving.shift.x - 22, 44 + moving.shift.y * moving.tilt)
                touch: moving.touch
            }
            Finger {
                place: Qt.point(moving.shift.x + 22, 36 + moving.shift.y * moving.tilt)
                touch: moving.touch
            }
        }
        Lesson {
            id: tapping

            readonly property real tapped: look.smooth((half - 0.14) / 0.06)

            turn: 3
            title: QuendaText.Own.tapPlayer
            text: look.dialog.isAnimated ? QuendaText.Own.followPlayerTouch : QuendaText.Own.posePlayerTouch
            mouse: QuendaText.Own.tapPlayerMouse
            player: Qt.point(44, -24)
            shift: Qt.point(-player.x * done, -player.y * done)
            zoom: 1 + 0.3 * done
            chosen: isBack ? 1 - tapped : tapped
            figure: chosen > 0.5 && !look.dialog.isAnimated ? look.dialog.posed : look.dialog.figures[8]

            Finger { // on him, later beside him
                place: tapping.isBack ? Qt.point(-62, 34) : Qt.point(44, -24)
                touch: look.smooth((tapping.half - 0.02) / 0.08) * (1 - look.smooth((tapping.half - 0.16) / 0.08))
            }
        }
    }
}

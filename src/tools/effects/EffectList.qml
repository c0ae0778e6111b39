import QtQuick
import Veldrin

// The rows of an effect's dialog. Each says whom it is about; what follows depends on effect and board.
Column {
    id: look

    required property EffectDialog dialog
    property bool hasLength: false // of trails, in place of a range of key frames
    property string emptyText

    readonly property bool hasFrames: dialog.frameCount > 0 && !hasLength
    readonly property var frameNumbers: Array.from({length: dialog.frameCount}, (none, frame) => String(frame + 1))
    readonly property real startWidth: 76
    readonly property real endWidth: 104

    width: parent.width

    component Entry: Item {
        id: row

        required property int index
        required property var model

        width: look.width
        height: Math.max(60, names.height + 16)

        IconButton {
            id: eye

            objectName: "Visibility Toggle " + row.index
            anchors.left: parent.left
            anchors.leftMargin: -10
            anchors.verticalCenter: parent.verticalCenter
            icon: row.model.shown ? "eye" : "eye-off"
            name: QuendaText.VISIBLE_LABEL
            color: row.model.shown ? Theme.text : Theme.mute
            onClicked: look.dialog.VisibilityToggleClicked(row.index)

            Accessible.role: Accessible.CheckBox
            Accessible.checked: row.model.shown
        }
        Rectangle {
            id: names

            objectName: "Edit Button " + row.index
            anchors.left: eye.right
            anchors.leftMargin: 2
            anchors.right: settings.left
            anchors.rightMargin: 12
            anchors.verticalCenter: parent.verticalCenter
            height: Math.max(Theme.touchSize, players.height + 8)
            radius: Theme.radius
            color: area.pressed || area.containsMouse
                 ? Qt.tint(Theme.box, Qt.rgba(Theme.text.r, Theme.text.g, Theme.text.b, 0.08)) : Theme.box
            opacity: row.model.shown ? 1 : 0.6

            Flow {
                id: players

                anchors.left: parent.left
                anchors.leftMargin: 8
                anchors.right: parent.right
                anchors.rightMargin: 8
                anchors.verticalCenter: parent.verticalCenter
                spacing: 4

                Repeater {
                    model: row.model.targets

                    Row {
                        id: player

                        required property var modelData

                        height: 32
                        spacing: 4
                        rightPadding: 8

                        Loader {
                            active: player.modelData.token !== undefined
                            width: active ? 30 : 0
                            height: 32
                            sourceComponent: PlayerPreview {
                                token: player.modelData.token
                            }
                        }
                        ThemedText {
                            anchors.verticalCenter: parent.verticalCenter
                            width: Math.min(implicitWidth, players.width - 42)
                            text: player.modelData.name
                            elide: Text.ElideRight
                        }
                    }
                }
                ThemedText { // who it was about has left the teams
                    visible: !row.model.targets.length
                    text: QuendaText.Own.choosePlayer
                    color: Theme.mute
                }
            }
            TouchArea {
                id: area

                anchors.fill: parent
                hoverEnabled: true
                onClicked: look.dialog.EditButtonClicked(row.index)
            }

            Accessible.role: Accessible.Button
            Accessible.name: QuendaText.Own.choosePlayers
            Accessible.onPressAction: look.dialog.EditButtonClicked(row.index)
        }
        Row {
            id: settings

            anchors.right: parent.right
            anchors.rightMargin: -10
            anchors.verticalCenter: parent.verticalCenter
            spacing: 4

            DropDown {
                objectName: "Start Frame Input " + row.index
                width: look.startWidth
                visible: look.hasFrames
                model: look.frameNumbers
                currentIndex: row.model.start
                displayText: row.model.start + 1
                onActivated: frame => look.dialog.StartFrameSelected(row.index, frame)
            }
            DropDown {
                objectName: "End Frame Input " + row.index
                width: look.endWidth
                visible: look.hasFrames
                model: [QuendaText.LAST_LABEL].concat(look.frameNumbers)
                currentIndex: row.model.end + 1
                displayText: row.model.end < 0 ? QuendaText.LAST_LABEL : row.model.end + 1
                onActivated: entry => look.dialog.EndFrameSelected(row.index, entry - 1)
            }
            ValueSlider {
                objectName: "Duration Slider " + row.index
                width: 132
                visible: look.hasLength
                from: look.hasLength ? look.dialog.minDuration : 0
                to: look.hasLength ? look.dialog.maxDuration : 1
                stepSize: 1
                snapMode: ValueSlider.SnapAlways
                value: row.model.seconds
                onMoved: look.dialog.DurationChanged(row.index, value)
            }
            ThemedText {
                anchors.verticalCenter: parent.verticalCenter
                width: 40
                visible: look.hasLength
                text: Math.round(row.model.seconds) + " " + QuendaText.Own.unitSeconds
            }
            ColorButton {
                objectName: "Color Button " + row.index
                swatch: row.model.swatch
                onClicked: look.dialog.ColorButtonClicked(row.index)
            }
            IconButton {
                objectName: "Delete Button " + row.index
                icon: "bin"
                name: QuendaText.DELETE_LABEL
                color: Theme.danger
                onClicked: look.dialog.DeleteButtonClicked(row.index)
            }
        }
        Separator {
            anchors.bottom: parent.bottom
            width: parent.width
            visible: row.index < look.dialog.rows.count - 1
        }
    }

    Item {
        width: parent.width
        height: visible ? Math.max(28, headings.height + 4) : 0
        visible: look.hasFrames && look.dialog.rows.count > 0

        Row {
            id: headings

            anchors.right: parent.right
            anchors.rightMargin: 2 * Theme.touchSize - 2
            anchors.bottom: parent.bottom
            spacing: 4

            ThemedText {
                anchors.bottom: parent.bottom
                width: look.startWidth
                text: QuendaText.START_FRAME_LABEL
                size: Theme.labelSize
                color: Theme.mute
                wrapMode: Text.Wrap
            }
            ThemedText {
                anchors.bottom: parent.bottom
                width: look.endWidth
                text: QuendaText.END_FRAME_LABEL
                size: Theme.labelSize
                color: Theme.mute
                wrapMode: Text.Wrap
            }
        }
    }
    ListView {
        width: parent.width
        height: Math.min(contentHeight, 392)
        clip: true
        boundsBehavior: Flickable.StopAtBounds
        cacheBuffer: 0 // as in ChoiceList
        model: look.dialog.rows
        delegate: Entry {}
        onCountChanged: {
            if (countBefore && count > countBefore)
                Qt.callLater(positionViewAtEnd); // where the new row is
            countBefore = count;
        }

        property int countBefore: 0
    }
    ThemedText {
        width: parent.width
        height: visible ? implicitHeight + 32 : 0
        visible: !look.dialog.rows.count
        verticalAlignment: Text.AlignVCenter
        text: look.emptyText
        wrapMode: Text.Wrap
        color: Theme.mute
    }
}

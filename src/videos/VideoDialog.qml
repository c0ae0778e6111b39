import QtQuick
import Veldrin

DialogFrame {
    id: look

    required property VideoDialog dialog

    controller: dialog
    title: QuendaText.VIDEOS_LABEL
    contentWidth: 832
    firstFocus: dialog.savedCount ? null : searchField // a screen keyboard would cover the videos

    component Words: ThemedText {
        horizontalAlignment: Text.AlignHCenter
        wrapMode: Text.Wrap
        color: Theme.mute
    }

    Item {
        width: parent.width
        height: Math.max(400, look.contentRoom)

        // ---- On the board
        ThemedText {
            id: caption

            anchors.left: parent.left
            width: 404
            height: Theme.touchSize
            horizontalAlignment: Text.AlignLeft
            verticalAlignment: Text.AlignVCenter
            text: QuendaText.SAVED_VIDEOS_LABEL
            color: Theme.mute
            font.weight: Font.DemiBold
        }
        ListView {
            id: saved

            anchors.left: parent.left
            anchors.top: caption.bottom
            anchors.topMargin: 8
            anchors.bottom: parent.bottom
            width: 404
            clip: true
            boundsBehavior: Flickable.StopAtBounds
            model: look.dialog.savedVideos
            delegate: VideoRow {
                required property int index

                objectName: "Video " + index
                onOpened: look.dialog.PlaySaved(index)
                button: IconButton {
                    objectName: "Delete Button " + index
                    icon: "bin"
                    name: QuendaText.Own.removeVideo
                    color: Theme.danger
                    onClicked: look.dialog.RemoveVideo(index)
                }
            }
        }
        Words {
            anchors.centerIn: saved
            width: 300
            visible: !look.dialog.savedCount
            text: QuendaText.Own.noVideosYet
        }
        Separator {
            anchors.horizontalCenter: parent.horizontalCenter
            height: parent.height
        }

        // ---- To add
        InputField {
            id: searchField

            objectName: "Search Input Field"
            anchors.right: searchButton.left
            anchors.rightMargin: 4
            width: 404 - searchButton.width - 4
            inputMethodHints: Qt.ImhNoPredictiveText
            placeholderText: look.dialog.provider ? QuendaText.Own.searchOrPaste.arg(look.dialog.provider)
                                                  : QuendaText.Own.pasteAddress
            text: look.dialog.searchText
            onTextEdited: look.dialog.searchText = text
            Keys.onReturnPressed: look.dialog.SearchButtonClicked() // and not the dialog's OK
            Keys.onEnterPressed: look.dialog.SearchButtonClicked()
        }
        IconButton {
            id: searchButton

            objectName: "Search Button"
            anchors.right: parent.right
            icon: "search"
            name: QuendaText.Own.search
            color: Theme.text
            enabled: look.dialog.searchText.trim()
            onClicked: look.dialog.SearchButtonClicked()
        }
        SideSwitch {
            id: provider

            objectName: "Provider Toggle"
            anchors.right: parent.right
            anchors.top: searchField.bottom
            anchors.topMargin: 8
            visible: look.dialog.canChooseProvider
            toggle: look.dialog.providerToggle
            options: ["YouTube", "Vimeo"]
            segmentWidth: (404 - 6) / 2
        }
        ListView {
            id: found

            anchors.right: parent.right
            anchors.top: provider.visible ? provider.bottom : searchField.bottom
            anchors.topMargin: 8
            anchors.bottom: parent.bottom
            width: 404
            clip: true
            boundsBehavior: Flickable.StopAtBounds
            model: look.dialog.searchVideos
            delegate: VideoRow {
                required property int index
                readonly property bool isSaved: look.dialog.savedCount >= 0 && look.dialog.IsSaved(index)

                objectName: "Result " + index
                onOpened: look.dialog.PlayResult(index)
                button: IconButton {
                    objectName: "Add Button " + index
                    icon: isSaved ? "check" : "plus"
                    name: isSaved ? QuendaText.Own.videoAdded : QuendaText.Own.addVideo
                    color: isSaved ? Theme.mute : Theme.text
                    size: 24
                    onClicked: {
                        look.dialog.SaveVideo(index);
                        if (!isSaved)
                            return;
                        saved.forceLayout();
                        saved.positionViewAtEnd();
                    }
                }
            }
            footer: Column {
                width: found.width
                visible: found.count
                topPadding: 8
                spacing: 8

                Words {
                    width: parent.width
                    visible: text
                    text: look.dialog.message
                    onVisibleChanged: if (visible) Qt.callLater(found.positionViewAtEnd) // it moves the button down
                }
                PushButton {
                    objectName: "More Videos Button"
                    anchors.horizontalCenter: parent.horizontalCenter
                    visible: look.dialog.hasMoreVideos
                    enabled: !look.dialog.isSearching
                    text: QuendaText.MORE_VIDEOS_LABEL
                    onClicked: look.dialog.SearchNextPage()
                }
            }
        }
        Words {
            anchors.centerIn: found
            width: 300
            visible: !found.count
            text: look.dialog.message
        }
        Spinner {
            anchors.centerIn: found
            visible: look.dialog.isSearching && !found.count
        }
    }
}

import QtQuick
import Veldrin

DialogFrame {
    id: look

    required property LumoraProjectsDialog dialog
    readonly property real listHeight: Math.min(476, height - 236) // half a card shows that it goes on

    controller: dialog
    title: dialog.title
    closable: true
    contentWidth: 880
    okText: ""
    cancelText: ""
    firstFocus: cards
    sideButtons: [
        PushButton {
            objectName: "Refresh Button"
            icon: "reset"
            enabled: !look.dialog.isLoading
            text: QuendaText.Own.refreshList
            onClicked: look.dialog.Refresh()
        },
        Row {
            spacing: 8

            ToggleSwitch {
                objectName: "Downloaded Only Toggle"
                toggle: look.dialog.downloadedOnly
                name: QuendaText.Repositories.IN_THIS_DEVICE
            }
            ThemedText {
                height: Theme.touchSize
                verticalAlignment: Text.AlignVCenter
                text: QuendaText.Repositories.IN_THIS_DEVICE

                TouchArea {
                    anchors.fill: parent
                    onClicked: look.dialog.downloadedOnly.OnPointerClick()
                }
            }
        },
        ThemedText {
            height: Theme.touchSize
            verticalAlignment: Text.AlignVCenter
            visible: look.dialog.isLoading ? cards.count : look.dialog.isOffline
            text: look.dialog.isLoading ? QuendaText.Own.listIsComing : QuendaText.Own.listMayBeOld
            color: Theme.mute
        }
    ]
    buttons: [
        PushButton {
            objectName: "Sync All Button"
            visible: look.dialog.canSyncAll
            icon: "sync"
            text: QuendaText.Own.syncAll
            onClicked: look.dialog.SyncAllClicked()
        },
        PushButton {
            objectName: "Gdrive Add Files Button"
            visible: look.dialog.canAddShared
            icon: "web"
            text: QuendaText.Own.addSharedFiles
            onClicked: look.dialog.GDriveAddSharedFilesClicked()
        },
        PushButton {
            objectName: "Clear Button"
            visible: look.dialog.canClear
            icon: "bin"
            isDangerous: true
            text: QuendaText.Own.deleteDownloads
            onClicked: look.dialog.ClearButtonClicked()
        }
    ]

    Item {
        width: parent.width
        height: Theme.touchSize + 12 + look.listHeight

        // ---- Sites of the online service, and categories
        DropDown {
            id: profiles

            objectName: "Profile Dropdown"
            anchors.left: parent.left // which is the right in some languages
            width: categories.width
            visible: look.dialog.profiles.length > 1
            model: look.dialog.profiles
            currentIndex: look.dialog.selectedProfile
            displayText: look.dialog.title
            onActivated: index => look.dialog.SelectProfile(index)
        }
        ListView {
            id: categories

            anchors.left: parent.left
            y: profiles.visible ? profiles.height + 12 : 0
            width: 208
            height: parent.height - y
            clip: true
            boundsBehavior: Flickable.StopAtBounds
            model: look.dialog.categories
            delegate: Rectangle {
                id: category

                required property int index
                required property string modelData
                readonly property bool isChosen: index === look.dialog.selectedCategory

                objectName: "Category " + look.dialog.categoryIds[index]
                width: categories.width
                height: Theme.touchSize
                radius: Theme.radius
                color: isChosen || categoryArea.pressed ? Theme.box : "transparent"

                ThemedText {
                    anchors.fill: parent
                    anchors.leftMargin: 12
                    anchors.rightMargin: 12
                    verticalAlignment: Text.AlignVCenter
                    horizontalAlignment: Text.AlignLeft
                    text: category.modelData
                    elide: Text.ElideRight
                    font.weight: category.isChosen ? Font.DemiBold : Font.Normal
                    color: category.isChosen ? Theme.text : Theme.mute
                }
                TouchArea {
                    id: categoryArea

                    anchors.fill: parent
                    onClicked: look.dialog.SelectCategory(category.index)
                }

                Accessible.role: Accessible.ListItem
                Accessible.name: modelData
                Accessible.selected: isChosen
                Accessible.onPressAction: look.dialog.SelectCategory(index)
            }
        }
        Separator {
            id: line

            anchors.left: categories.right
            anchors.leftMargin: 12
            height: parent.height
        }

        // ---- Where one is, what one looks for, and in which order
        Flickable {
            id: folders

            anchors.left: line.right
            anchors.leftMargin: 12
            width: Math.min(path.width, 200) // the search needs room, too
            height: Theme.touchSize
            visible: look.dialog.folders.length > 1
            clip: true
            boundsBehavior: Flickable.StopAtBounds
            contentWidth: path.width
            // The last one is in sight.
            onContentWidthChanged: contentX = QuendaText.isRightToLeft ? 0 : contentWidth - width

            Row {
                id: path

                spacing: 4

                Repeater {
                    model: look.dialog.folders

                    ThemedText {
                        id: folder

                        required property int index
                        required property string modelData
                        readonly property bool isLast: index === look.dialog.folders.length - 1

                        objectName: "Path " + index
                        enabled: !isLast
                        width: Math.min(implicitWidth, 108)
                        height: Theme.touchSize
                        verticalAlignment: Text.AlignVCenter
                        // The arrow turns with the language, also before Latin letters.
                        text: (index ? (QuendaText.isRightToLeft ? "\u200F› " : "› ") : "") + modelData
                        elide: Text.ElideMiddle
                        color: isLast ? Theme.text : Theme.mute
                        font.weight: isLast ? Font.DemiBold : Font.Normal

                        TouchArea {
                            anchors.fill: parent
                            onClicked: look.dialog.SelectFolder(folder.index)
                        }

                        Accessible.role: Accessible.Link
                        Accessible.name: modelData
                        Accessible.onPressAction: look.dialog.SelectFolder(index)
                    }
                }
            }
        }
        InputField {
            objectName: "Search Input Field"
            anchors.left: folders.visible ? folders.right : line.right
            anchors.leftMargin: 12
            anchors.right: tags.visible ? tags.left : order.left
            anchors.rightMargin: 12
            leftPadding: QuendaText.isRightToLeft ? 12 : 40
            rightPadding: QuendaText.isRightToLeft ? 40 : 12
            placeholderText: QuendaText.Own.search
            text: look.dialog.searchText
            onTextEdited: look.dialog.searchText = text

            Icon {
                x: QuendaText.isRightToLeft ? parent.width - width - 12 : 12
                anchors.verticalCenter: parent.verticalCenter
                name: "search"
                size: 20
                color: Theme.mute
            }
        }
        PushButton {
            id: tags

            objectName: "Filter Button"
            anchors.right: order.left
            anchors.rightMargin: 12
            visible: look.dialog.canFilter
            primary: look.dialog.filterTags > 0
            text: QuendaText.TAXONOMIES_LABEL + (primary ? " · " + look.dialog.filterTags : "")
            onClicked: look.dialog.FilterClicked()
        }
        DropDown {
            id: order

            objectName: "Sort By Dropdown"
            anchors.right: parent.right
            width: 152
            model: [QuendaText.Repositories.SORT_BY_NAME, QuendaText.Repositories.SORT_BY_DATE,
                    QuendaText.Repositories.SORT_BY_AUTHOR]
            currentIndex: look.dialog.sort
            displayText: model[look.dialog.sort]
            onActivated: index => look.dialog.sort = index
        }

        // ---- Projects
        GridView {
            id: cards

            anchors.left: line.right
            anchors.leftMargin: 12
            anchors.right: parent.right
            y: Theme.touchSize + 12
            height: look.listHeight
            clip: true
            boundsBehavior: Flickable.StopAtBounds
            cellWidth: Math.floor(width / 3)
            cellHeight: 200
            model: look.dialog.cards
            delegate: ProjectCardItem {
                width: cards.cellWidth - 8
                height: cards.cellHeight - 8
                dialog: look.dialog
            }
        }
        KeptPlace {
            list: cards
        }
        Connections {
            target: look.dialog

            function onOthersWanted() {
                cards.positionViewAtBeginning();
            }
        }
        ThemedText {
            anchors.centerIn: cards
            width: cards.width - 96
            horizontalAlignment: Text.AlignHCenter
            wrapMode: Text.Wrap
            text: look.dialog.emptyText
            color: Theme.mute
        }
        Spinner {
            anchors.centerIn: cards
            visible: look.dialog.isLoading && !cards.count
        }
    }
}

import QtQuick
import Veldrin

DialogFrame {
    id: look

    required property FileDialog dialog
    readonly property real listHeight: Math.min(420, height - 300) // half a row shows that it goes on
    readonly property bool isLifted: lifted.visible

    controller: dialog
    title: dialog.isOpen ? QuendaText.OPEN_PROJECT_LABEL : QuendaText.SAVE_LABEL
    okText: dialog.isOpen ? QuendaText.OPEN_LABEL : QuendaText.SAVE_LABEL
    okEnabled: dialog.isOpen ? dialog.selectedProject >= 0 : dialog.saveName.trim()
    contentWidth: 832
    firstFocus: dialog.isOpen ? projects : nameField // a screen keyboard would cover the list
    sideButtons: [
        PushButton {
            objectName: "Other Place Button"
            text: QuendaText.Own.otherPlace
            onClicked: look.dialog.OtherPlaceButtonClicked()
        },
        CloudButtons {
            menu: look.dialog.cloudMenu
        },
        PushButton {
            objectName: "Online Projects Button"
            visible: look.dialog.isOpen && look.dialog.hasRepositories
            icon: "cloud"
            text: QuendaText.Own.onlineProjects
            onClicked: look.dialog.OnLumoraButtonClicked()
        }
    ]

    Connections {
        target: look.dialog

        function onStarted() {
            look.takeKeys(); // only now is it known where to type
            nameField.selectAll();
        }
        function onSelectionMoved() {
            projects.show(Math.max(0, look.dialog.selectedProject));
        }
    }

    component FolderButton: IconButton {
        enabled: look.dialog.canEditFolder
    }

    Item {
        width: parent.width
        height: Theme.touchSize + 12 + look.listHeight

        // ---- Folders
        Column {
            id: folderSide

            anchors.left: parent.left
            width: 232

            Row {
                width: parent.width
                height: Theme.touchSize + 12

                IconButton {
                    objectName: "Add Folder Button"
                    icon: "folder-add"
                    name: QuendaText.FileDialog.ADD_FOLDER_LABEL
                    onClicked: look.dialog.AddFolderButtonClicked()
                }
                FolderButton {
                    objectName: "Rename Folder Button"
                    icon: "pencil"
                    name: QuendaText.FileDialog.RENAME_FOLDER_LABEL
                    onClicked: look.dialog.RenameFolderButtonClicked()
                }
                Item {
                    width: 16
                    height: 1
                }
                FolderButton {
                    objectName: "Delete Folder Button"
                    icon: "bin"
                    name: QuendaText.Own.deleteFolder
                    color: Theme.danger
                    onClicked: look.dialog.DeleteFolderButtonClicked()
                }
                Item {
                    width: 232 - 4 * Theme.touchSize - 16
                    height: 1
                }
                IconButton {
                    objectName: "Trash Button"
                    visible: look.dialog.isOpen
                    icon: "restore"
                    name: QuendaText.DialogLabels.TRASH_TITLE
                    onClicked: look.dialog.OnRecoverFilesFolders()
                }
            }
            ListView {
                id: folders

                width: parent.width
                height: look.listHeight
                clip: true
                boundsBehavior: Flickable.StopAtBounds
                model: look.dialog.folders
                currentIndex: look.dialog.selectedFolder
                highlightMoveDuration: 0
                delegate: Rectangle {
                    id: folder

                    required property int index
                    required property string modelData
                    readonly property bool isChosen: index === look.dialog.selectedFolder
                    readonly property bool isUnderFinger: look.isLifted && index === lifted.folder

                    objectName: "Folder " + modelData
                    width: folders.width
                    height: Theme.touchSize
                    radius: Theme.radius
                    color: isUnderFinger ? Theme.accent : isChosen || folderArea.pressed ? Theme.box : "transparent"

                    Icon {
                        id: sign

                        x: QuendaText.isRightToLeft ? parent.width - width - 12 : 12
                        anchors.verticalCenter: parent.verticalCenter
                        name: "folder"
                        size: 20
                        color: folder.isUnderFinger ? Theme.onAccent : folder.isChosen ? Theme.text : Theme.mute
                    }
                    ThemedText {
                        anchors.left: parent.left
                        anchors.leftMargin: 42
                        anchors.right: parent.right
                        anchors.rightMargin: 12
                        anchors.verticalCenter: parent.verticalCenter
                        horizontalAlignment: Text.AlignLeft
                        text: folder.modelData
                        elide: Text.ElideRight
                        font.weight: folder.isChosen ? Font.DemiBold : Font.Normal
                        color: sign.color
                    }
                    TouchArea {
                        id: folderArea

                        anchors.fill: parent
                        onClicked: look.dialog.SelectFolder(folder.index)
                    }

                    Accessible.role: Accessible.ListItem
                    Accessible.name: modelData
                    Accessible.selected: isChosen
                    Accessible.onPressAction: look.dialog.SelectFolder(index)
                }
            }
        }
        Separator {
            anchors.left: folderSide.right
            anchors.leftMargin: 12
            height: parent.height
        }

        // ---- Projects
        InputField {
            id: searchField

            objectName: "Search Bar"
            anchors.left: folderSide.right
            anchors.leftMargin: 24
            anchors.right: sorts.left
            anchors.rightMargin: 12
            visible: look.dialog.isOpen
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
        InputField {
            id: nameField

            objectName: "Save Bar"
            anchors.left: folderSide.right
            anchors.leftMargin: 24
            anchors.right: sorts.left
            anchors.rightMargin: 12
            visible: !look.dialog.isOpen
            placeholderText: QuendaText.Own.projectName
            text: look.dialog.saveName
            persistentSelection: !look.isOnTop // while a new folder gets its own name
            onTextEdited: look.dialog.saveName = text
        }
        Row {
            id: sorts

            anchors.right: parent.right
            spacing: 4

            component SortButton: Rectangle {
                id: sortButton

                property bool byName
                property string text
                readonly property bool isChosen: byName === (look.dialog.sort < 2)

                width: Math.max(88, label.implicitWidth + 24)
                height: Theme.touchSize
                radius: Theme.radius
                color: isChosen || sortArea.pressed ? Theme.box : "transparent"

                ThemedText {
                    id: label

                    anchors.centerIn: parent
                    text: sortButton.text + (!sortButton.isChosen ? "" : look.dialog.sort % 3 === 0 ? "  ↑" : "  ↓")
                    size: Theme.labelSize
                    font.weight: Font.DemiBold
                    color: sortButton.isChosen ? Theme.text : Theme.mute
                }
                TouchArea {
                    id: sortArea

                    anchors.fill: parent
                    onClicked: look.dialog.OnSelectSort(sortButton.byName)
                }

                Accessible.role: Accessible.Button
                Accessible.name: label.text
                Accessible.onPressAction: look.dialog.OnSelectSort(byName)
            }
            SortButton {
                objectName: "Sort By Name"
                byName: true
                text: QuendaText.Own.byName
            }
            SortButton {
                objectName: "Sort By Date"
                byName: false
                text: QuendaText.Own.byDate
            }
        }
        ChoiceList {
            id: projects

            anchors.left: folderSide.right
            anchors.leftMargin: 24
            anchors.right: parent.right
            y: Theme.touchSize + 12
            height: look.listHeight
            interactive: !look.isLifted
            model: look.dialog.projects
            choice: look.dialog.selectedProject
            onChosen: index => look.dialog.SelectFile(index)
            delegate: Rectangle {
                id: project

                required property int index
                required property var model
                readonly property bool isChosen: index === look.dialog.selectedProject

                objectName: "Project " + model.place
                width: projects.width
                height: 56
                radius: Theme.radius
                color: isChosen ? Qt.rgba(Theme.accent.r, Theme.accent.g, Theme.accent.b, 0.35)
                     : area.pressed ? Theme.box : "transparent"
                opacity: isChosen && look.isLifted ? 0.4 : 1

                TouchArea {
                    id: area

                    property point start
                    property bool hasMoved: false
                    readonly property bool wasOnActions: start.x > actions.x && start.x < actions.x + actions.width

                    anchors.fill: parent
                    z: secondTap.running && wasOnActions ? 1 : 0 // they came up between the two taps
                    preventStealing: look.isLifted
                    onClicked: {
                        projects.forceActiveFocus();
                        const isSecond = secondTap.running && project.isChosen;
                        look.dialog.SelectFile(project.index);
                        secondTap.restart();
                        if (isSecond && look.dialog.isOpen)
                            look.dialog.OkButtonClicked();
                    }
                    onPressed: mouse => {
                        start = Qt.point(mouse.x, mouse.y);
                        hasMoved = false;
                    }
                    onPositionChanged: mouse => {
                        hasMoved = hasMoved || Math.hypot(mouse.x - start.x, mouse.y - start.y) > Qt.styleHints.startDragDistance;
                        lifted.follow(mapToItem(lifted.parent, mouse.x, mouse.y));
                    }
                    onReleased: lifted.drop()
                    onCanceled: lifted.visible = false

                    Timer {
                        running: area.pressed && !area.hasMoved
                        interval: 1000
                        onTriggered: {
                            look.dialog.SelectFile(project.index);
                            lifted.lift(project.model.name, area.mapToItem(lifted.parent, area.mouseX, area.mouseY));
                        }
                    }
                }
                NameWithDetail {
                    anchors.left: parent.left
                    anchors.leftMargin: 12
                    anchors.right: actions.left
                    anchors.verticalCenter: parent.verticalCenter
                    text: project.model.name
                    detail: (project.model.folder ? project.model.folder + "  ·  " : "") + project.model.date
                    elide: Text.ElideMiddle
                    strong: project.isChosen
                }
                Row {
                    id: actions

                    anchors.right: parent.right
                    anchors.rightMargin: 4
                    anchors.verticalCenter: parent.verticalCenter
                    width: visible ? implicitWidth : 0
                    visible: project.isChosen

                    IconButton {
                        objectName: project.isChosen ? "Move File Button" : ""
                        icon: "folder-move"
                        name: QuendaText.Own.moveToFolder
                        color: Theme.text
                        onClicked: {
                            places.popup.open();
                            places.forceActiveFocus(); // the Escape key closes only that
                        }

                        DropDown {
                            id: places

                            readonly property int first: look.dialog.isOpen ? 1 : 0 // not "All projects"

                            objectName: project.isChosen ? "Move To" : ""
                            anchors.right: parent.right
                            width: 232
                            opacity: 0
                            enabled: popup.visible
                            model: look.dialog.folders.slice(first)
                            currentIndex: -1
                            onActivated: index => look.dialog.MoveFile(index + first)

                            Connections {
                                target: places.popup

                                function onClosed() {
                                    projects.forceActiveFocus();
                                }
                            }
                        }
                    }
                    IconButton {
                        objectName: project.isChosen ? "Rename File Button" : ""
                        icon: "pencil"
                        name: QuendaText.RENAME_FILE_LABEL
                        color: Theme.text
                        onClicked: look.dialog.RenameFileButtonClicked()
                    }
                    IconButton {
                        objectName: project.isChosen ? "Export File Button" : ""
                        visible: look.dialog.canSendMail
                        icon: "mail"
                        name: QuendaText.Own.exportMail
                        color: Theme.text
                        onClicked: look.dialog.ExportFileButtonClicked()
                    }
                    Item {
                        width: 16
                        height: 1
                    }
                    IconButton {
                        objectName: project.isChosen ? "Delete File Button" : ""
                        icon: "bin"
                        name: QuendaText.Own.deleteProject
                        color: Theme.danger
                        onClicked: look.dialog.DeleteFileButtonClicked()
                    }
                }

                Accessible.role: Accessible.ListItem
                Accessible.name: model.name
                Accessible.selected: isChosen
                Accessible.onPressAction: look.dialog.SelectFile(index)
            }
        }
        KeptPlace {
            list: projects.view
        }
        ThemedText {
            anchors.centerIn: projects
            width: projects.width - 48
            horizontalAlignment: Text.AlignHCenter
            wrapMode: Text.Wrap
            text: look.dialog.emptyText
            color: Theme.mute
        }

        Timer {
            id: secondTap // of two that open a project

            interval: 400
        }

        // ---- A project on its way to another folder
        Rectangle {
            id: lifted

            property int folder: -1 // under the finger
            property point finger

            function lift(name, place) {
                liftedName.text = name;
                visible = true;
                follow(place);
            }
            function follow(place) {
                if (!visible)
                    return;
                finger = place;
                x = place.x - width / 2;
                y = place.y - height - 8;
                const inFolders = folders.mapFromItem(parent, place.x, place.y);
                folder = folders.contains(inFolders)
                       ? folders.indexAt(inFolders.x + folders.contentX, inFolders.y + folders.contentY) : -1;
                rolling.way = inFolders.x > folders.width || inFolders.x < 0 ? 0
                            : inFolders.y < 32 ? -1 : inFolders.y > folders.height - 32 ? 1 : 0;
            }
            function drop() {
                if (!visible)
                    return;
                visible = false;
                if (folder >= 0)
                    look.dialog.MoveFile(folder);
            }

            visible: false
            width: Math.min(280, liftedName.implicitWidth + 32)
            height: Theme.touchSize
            radius: Theme.radius
            color: Theme.accent

            Shadow {
                anchors.fill: parent
                radius: parent.radius
            }
            ThemedText {
                id: liftedName

                anchors.centerIn: parent
                width: Math.min(implicitWidth, 248)
                elide: Text.ElideMiddle
                font.weight: Font.DemiBold
                color: Theme.onAccent
            }
            Connections {
                target: folders

                function onContentYChanged() {
                    lifted.follow(lifted.finger);
                }
            }
            Timer { // the folders go on under a finger that waits at their edge
                id: rolling

                property int way: 0

                running: lifted.visible && way !== 0
                interval: 16
                repeat: true
                onTriggered: folders.contentY = Math.max(0, Math.min(folders.contentHeight - folders.height,
                                                                    folders.contentY + 6 * way))
            }
        }
    }
}

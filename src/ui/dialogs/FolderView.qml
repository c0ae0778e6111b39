import QtQuick
import Veldrin

// Stands in for the system's dialog on desktops that have none.
DialogFrame {
    id: look

    required property SystemFileDialog dialog
    readonly property FolderList files: dialog.files

    controller: dialog
    title: dialog.title
    okText: dialog.isOpen ? QuendaText.OPEN_LABEL : QuendaText.SAVE_LABEL
    okEnabled: files.chosen >= 0 || (!dialog.isOpen && dialog.fileName.trim())
    contentWidth: 640
    firstFocus: dialog.isOpen ? list : nameField

    Connections {
        target: look.dialog

        function onStarted() {
            look.takeKeys();
            nameField.selectAll();
        }
    }

    Item {
        width: parent.width
        height: Theme.touchSize + 12

        IconButton {
            id: up

            objectName: "Parent Folder Button"
            anchors.left: parent.left
            icon: "chevron-up"
            name: QuendaText.Own.parentFolder
            enabled: look.files.hasParent
            onClicked: look.files.GoUp()
        }
        DropDown {
            objectName: "Places"
            anchors.left: up.right
            anchors.leftMargin: 8
            width: 280
            model: look.files.places
            currentIndex: -1
            displayText: look.files.name
            onActivated: index => look.files.GoToPlace(index)
        }
        DropDown {
            objectName: "Kinds of Files"
            anchors.right: parent.right
            width: 280
            visible: look.dialog.filters.length > 1
            model: look.dialog.filters
            currentIndex: look.dialog.kind
            onActivated: index => look.dialog.kind = index
        }
    }
    ChoiceList {
        id: list

        width: parent.width
        height: Math.max(2 * Theme.touchSize, Math.min(336, look.height - 320))
        model: look.files
        choice: look.files.chosen
        onChosen: index => look.dialog.Choose(index)
        delegate: Rectangle {
            id: entry

            required property int index
            required property var model
            readonly property bool isChosen: index === look.files.chosen

            function tap() {
                list.forceActiveFocus();
                look.dialog.Choose(index);
                if (model.isFolder)
                    look.dialog.OkButtonClicked();
            }

            objectName: "File " + model.name
            width: list.width
            height: Theme.touchSize
            radius: Theme.radius
            color: isChosen ? Qt.rgba(Theme.accent.r, Theme.accent.g, Theme.accent.b, 0.35)
                 : area.pressed ? Theme.box : "transparent"

            Icon {
                id: sign

                anchors.left: parent.left
                anchors.leftMargin: 12
                anchors.verticalCenter: parent.verticalCenter
                name: entry.model.isFolder ? "folder" : "document"
                size: 20
                color: Theme.mute
            }
            ThemedText {
                anchors.left: sign.right
                anchors.leftMargin: 12
                anchors.right: date.left
                anchors.rightMargin: 12
                anchors.verticalCenter: parent.verticalCenter
                horizontalAlignment: Text.AlignLeft
                text: entry.model.name
                elide: Text.ElideMiddle
            }
            ThemedText {
                id: date

                anchors.right: parent.right
                anchors.rightMargin: 12
                anchors.verticalCenter: parent.verticalCenter
                text: entry.model.date
                size: Theme.labelSize
                color: Theme.mute
            }
            TouchArea {
                id: area

                anchors.fill: parent
                onClicked: entry.tap()
                onDoubleClicked: if (look.dialog.isOpen && entry.isChosen) look.dialog.OkButtonClicked()
            }

            Accessible.role: Accessible.ListItem
            Accessible.name: model.name
            Accessible.selected: isChosen
            Accessible.onPressAction: tap()
        }
    }
    Item {
        width: parent.width
        height: visible ? Theme.touchSize + 12 : 0
        visible: !look.dialog.isOpen

        InputField {
            id: nameField

            objectName: "File Name Input Field"
            anchors.bottom: parent.bottom
            width: parent.width
            text: look.dialog.fileName
            onTextEdited: look.dialog.fileName = text
        }
    }
}

import QtQuick
import QtQuick.Templates as T
import Veldrin

// A button for each cloud drive that there is, with a menu above it.
Row {
    id: look

    required property CloudMenu menu

    spacing: 16

    component Entry: Item {
        id: entry

        property string icon
        property string text

        signal clicked

        width: parent.width
        height: Theme.touchSize
        opacity: enabled ? 1 : 0.4
        activeFocusOnTab: true
        Keys.onSpacePressed: clicked()
        Keys.onReturnPressed: clicked()
        Keys.onEnterPressed: clicked()
        Keys.onDownPressed: nextItemInFocusChain().forceActiveFocus(Qt.TabFocusReason)
        Keys.onUpPressed: nextItemInFocusChain(false).forceActiveFocus(Qt.BacktabFocusReason)

        Rectangle {
            anchors.fill: parent
            radius: Theme.radius
            color: Theme.box
            visible: area.containsMouse || area.pressed
        }
        Icon {
            x: QuendaText.isRightToLeft ? parent.width - width - 12 : 12
            anchors.verticalCenter: parent.verticalCenter
            name: entry.icon
            size: 20
            color: Theme.mute
        }
        ThemedText {
            anchors.left: parent.left
            anchors.leftMargin: 44
            anchors.right: parent.right
            anchors.rightMargin: 12
            anchors.verticalCenter: parent.verticalCenter
            horizontalAlignment: Text.AlignLeft
            text: entry.text
            elide: Text.ElideRight
        }
        TouchArea {
            id: area

            anchors.fill: parent
            hoverEnabled: true
            onClicked: entry.clicked()
        }

        Accessible.role: Accessible.MenuItem
        Accessible.name: text
        Accessible.onPressAction: clicked()
    }

    component Drive: PushButton {
        id: button

        required property int drive
        required property bool isThere

        signal opened

        visible: isThere
        icon: "cloud"
        onClicked: look.menu.openDrive === drive ? look.menu.CloseDropBox() : opened()

        T.Popup {
            readonly property bool isWanted: look.menu.openDrive === button.drive

            onIsWantedChanged: isWanted ? open() : close()
            onClosed: if (isWanted) look.menu.CloseDropBox() // by a press beside it
            focus: true // Escape closes only this
            closePolicy: T.Popup.CloseOnEscape | T.Popup.CloseOnPressOutsideParent

            x: QuendaText.isRightToLeft ? button.width - width : 0
            y: -height - 4
            width: 232
            height: entries.implicitHeight + 8
            padding: 4
            scale: visible ? Theme.ScaleOf(button) : 1
            transformOrigin: Item.TopLeft

            background: Panel {
                radius: Theme.radius
                border.color: Theme.line
            }
            contentItem: Column {
                id: entries

                LayoutMirroring.enabled: QuendaText.isRightToLeft
                LayoutMirroring.childrenInherit: true
                focus: true
                Keys.onDownPressed: nextItemInFocusChain().forceActiveFocus(Qt.TabFocusReason)

                Entry {
                    objectName: "Sync Button"
                    enabled: look.menu.canSync
                    icon: "sync"
                    text: QuendaText.SYNC_LABEL
                    onClicked: look.menu.DropboxSync()
                }
                Entry {
                    objectName: "Login Button"
                    icon: "person"
                    text: look.menu.isLogged ? QuendaText.LOGOUT_LABEL : QuendaText.LOGIN_LABEL
                    onClicked: look.menu.DropboxLoginOut()
                }
                Entry {
                    objectName: "Web Button"
                    icon: "web"
                    text: QuendaText.Own.openDrive.arg(button.text)
                    onClicked: look.menu.DropboxOpencom()
                }
            }
        }
    }

    Drive {
        objectName: "Dropbox Button"
        drive: 0
        isThere: look.menu.hasDropbox
        text: "Dropbox"
        onOpened: look.menu.OpenDropBox()
    }
    Drive {
        objectName: "Google Drive Button"
        drive: 1
        isThere: look.menu.hasGoogleDrive
        text: "Google Drive"
        onOpened: look.menu.OpenGDriveSync()
    }
}

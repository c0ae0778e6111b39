import QtQuick
import QtQuick.Dialogs as System // the program has a FileDialog of its own
import Veldrin

Item {
    id: look

    required property SystemFileDialog dialog

    anchors.fill: parent
    z: dialog.level
    visible: dialog.isShown

    Loader {
        anchors.fill: parent
        active: look.dialog.isSeen
        sourceComponent: look.dialog.isOfSystem ? ofSystem : own
    }

    Component {
        id: ofSystem

        Item {
            readonly property bool isShown: look.dialog.isShown

            onIsShownChanged: if (!isShown) files.close()

            Connections {
                target: look.dialog

                function onStarted() {
                    files.currentFolder = look.dialog.folder;
                    if (look.dialog.file.toString())
                        files.selectedFile = look.dialog.file;
                    files.open();
                }
            }
            System.FileDialog {
                id: files

                title: look.dialog.title
                fileMode: look.dialog.isOpen ? System.FileDialog.OpenFile : System.FileDialog.SaveFile
                nameFilters: look.dialog.filters
                acceptLabel: look.dialog.isOpen ? QuendaText.OPEN_LABEL : QuendaText.SAVE_LABEL
                rejectLabel: QuendaText.CANCEL_LABEL
                onAccepted: look.dialog.Picked(selectedFile, Math.max(0, selectedNameFilter.index))
                onRejected: look.dialog.CancelButtonClicked()
            }
        }
    }
    Component {
        id: own

        FolderView {
            dialog: look.dialog
        }
    }
}

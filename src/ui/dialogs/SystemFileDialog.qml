import QtQuick
import QtQuick.Dialogs as System // the program has a FileDialog of its own
import Veldrin

Item {
    id: look

    required property SystemFileDialog dialog
    readonly property bool isShown: dialog.isShown

    onIsShownChanged: if (!isShown) files.close()

    Connections {
        target: look.dialog

        function onStarted() {
            if (!look.dialog.isSeen)
                return;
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

import QtQuick
import Veldrin

DialogFrame {
    id: look

    required property PositionSettingsDialogController dialog

    controller: dialog
    isWrittenIn: true
    title: QuendaText.DialogLabels.SETTINGS_POSITIONS_ABB
    sideButtons: PushButton {
        objectName: "Reset Button"
        text: QuendaText.Lumo.RESET
        onClicked: look.dialog.Reset()
    }

    Repeater {
        model: look.dialog.playerPositions

        SettingRow {
            id: row

            required property int index
            required property string modelData

            text: modelData
            separated: index < look.dialog.playerPositions.length - 1

            InputField {
                objectName: "Position " + row.index
                width: 96
                text: look.dialog.playerPositionsAbbreviations[row.index] ?? ""
                onTextEdited: look.dialog.Write(row.index, text)
                onActiveFocusChanged: if (activeFocus) Qt.callLater(selectAll)

                Accessible.name: row.modelData
            }
        }
    }
}

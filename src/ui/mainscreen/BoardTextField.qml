import QtQuick
import Veldrin

// The text box of the board that a person types into. It draws the letters alone; their ground is the board's.
TextEdit {
    id: field

    required property TextKeyboardController keyboard

    objectName: "Text Field"
    x: keyboard.place.x
    y: keyboard.place.y
    width: Math.max(keyboard.place.width, Theme.touchSize)
    height: keyboard.place.height
    transform: [Scale { xScale: field.keyboard.stretch }, Rotation { angle: field.keyboard.angle }]
    leftPadding: keyboard.place.width * 0.025 // where the board's letters begin
    color: keyboard.color
    font.pixelSize: Math.max(1, keyboard.letterSize)
    selectionColor: Theme.accent
    selectedTextColor: Theme.onAccent
    selectByMouse: true
    textFormat: TextEdit.PlainText
    inputMethodHints: Qt.ImhMultiLine
    onTextChanged: keyboard.TextTyped(text)
    Keys.onEscapePressed: keyboard.Done()
    Component.onCompleted: {
        text = keyboard.text;
        keyboard.SetLineHeight(textDocument);
        forceActiveFocus();
        cursorPosition = length;
        Qt.inputMethod.show();
    }

    Accessible.name: QuendaText.Own.textField
}

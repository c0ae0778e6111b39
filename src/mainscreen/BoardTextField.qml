import QtQuick
import Veldrin

// The text box of the board that a person types into. It draws the letters alone; their ground is the board's.
TextEdit {
    id: field

    required property TextKeyboardController keyboard

    objectName: "Text Field"
    x: keyboard.place.x
    y: keyboard.place.y
    width: keyboard.place.width
    height: keyboard.place.height
    transform: [
        Scale { xScale: field.keyboard.stretch.width; yScale: field.keyboard.stretch.height },
        Rotation { angle: field.keyboard.angle }
    ]
    containmentMask: Item { // a finger need not hit it exactly
        x: -12
        y: -12
        width: field.width + 24
        height: field.height + 24
    }
    leftPadding: keyboard.place.width * 0.025 // where the board's letters begin
    rightPadding: leftPadding * 0.9 // so that the widest line has room
    color: keyboard.color
    font.pixelSize: keyboard.letterSize
    font.hintingPreference: Font.PreferNoHinting // as wide as on the board
    selectionColor: Theme.accent
    selectedTextColor: Theme.onAccent
    selectByMouse: true
    textFormat: TextEdit.PlainText
    inputMethodHints: Qt.ImhMultiLine
    onTextChanged: keyboard.TextTyped(text)
    Keys.onEscapePressed: keyboard.Done()
    onCursorPositionChanged: if (activeFocus) keyboard.cursor = cursorPosition
    Component.onCompleted: {
        text = keyboard.text;
        keyboard.SetLineHeight(textDocument);
        cursorPosition = keyboard.cursor;
        forceActiveFocus();
        Qt.inputMethod.show();
    }

    Accessible.name: QuendaText.Own.textField
}

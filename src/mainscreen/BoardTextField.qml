import QtQuick
import Veldrin

// The text box of the board that a person types into. It draws the letters alone; their ground is the board's.
TextEdit {
    id: field

    required property TextKeyboardController keyboard
    // Keyboards on the screen hand a word over once it is finished. On the board it is there from its first letter on.
    readonly property string typed: text.slice(0, cursorPosition) + preeditText + text.slice(cursorPosition)
    readonly property int next: cursorPosition + preeditText.length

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
    onTypedChanged: keyboard.TextTyped(typed)
    Keys.onEscapePressed: keyboard.Done()
    onNextChanged: if (activeFocus) keyboard.cursor = next
    Component.onCompleted: {
        text = keyboard.text;
        keyboard.SetLineHeight(textDocument);
        cursorPosition = keyboard.cursor;
        forceActiveFocus();
        Qt.inputMethod.show();
    }

    Accessible.name: QuendaText.Own.textField
}

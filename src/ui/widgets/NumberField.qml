import QtQuick
import Veldrin

// A whole number that a person writes.
InputField {
    implicitWidth: 96
    horizontalAlignment: Text.AlignHCenter
    inputMethodHints: Qt.ImhDigitsOnly
    validator: NumberValidator { regularExpression: /[0-9]{0,5}/ }
    onActiveFocusChanged: if (activeFocus) Qt.callLater(selectAll) // after the tap has placed the cursor
}

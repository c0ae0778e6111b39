import QtQuick
import Veldrin

// Tells a button of a controller what the pointer does, and takes no part in how it looks.
HintArea {
    required property var button // DualButton, DualToggle or DoubleDualToggle
    property string name         // as it is spoken

    hasLongPress: button.hasLongClick ?? false
    onPressed: button.OnPointerDown()
    onReleased: button.OnPointerUp()
    onCanceled: button.OnPointerUp()
    onClicked: if (!isHeldBack) button.OnPointerClick()

    Accessible.role: Accessible.Button
    Accessible.name: name
    Accessible.onPressAction: {
        button.OnPointerDown();
        button.OnPointerUp();
        button.OnPointerClick();
    }
}

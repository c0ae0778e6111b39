import QtQuick
import Veldrin

// A mouse area that says what it is for when the mouse rests on it.
MouseArea {
    property string hint

    hoverEnabled: true
    onContainsMouseChanged: containsMouse && hint ? Hints.Offer(this, hint) : Hints.Withdraw(this)
    onPressedChanged: if (pressed) Hints.Withdraw(this)
}

import QtQuick
import Veldrin

// A mouse area that says what it is for, to a mouse that rests on it and to a finger that stays on it.
TouchArea {
    property string hint
    property bool hasLongPress: false // a finger that stays does something here
    property bool takesAway: false    // then whoever had to read what it does still has to tap on it
    property bool hasToldName: false  // to this finger
    readonly property bool isHeldBack: takesAway && hasToldName // lifting the finger does nothing

    hoverEnabled: true
    onContainsMouseChanged: containsMouse && hint ? Hints.Offer(this, hint, false) : Hints.Withdraw(this)
    onPressed: mouse => {
        hasToldName = false;
        Hints.Withdraw(this);
        if (hint && !hasLongPress && mouse.source !== Qt.MouseEventNotSynthesized)
            Hints.Offer(this, hint, true);
    }
    onReleased: Hints.Withdraw(this)
    onCanceled: Hints.Withdraw(this)
}

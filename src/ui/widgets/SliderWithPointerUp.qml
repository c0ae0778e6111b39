import QtQuick

// Also tells when a person lets go, for what would be too much with every step on the way.
ValueSlider {
    signal endDrag(real value)

    onPressedChanged: if (!pressed) endDrag(value)
}

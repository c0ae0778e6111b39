import QtQuick
import Veldrin

// A choice between two: `options` are the words, or the names of icons, for left and right.
SegmentSwitch {
    required property ImageToggle toggle

    current: toggle.isRight ? 1 : 0
    enabled: !toggle.locked
    onChosen: index => {
        if (index !== current) // a tap on what is chosen already changes nothing
            toggle.OnPointerClick();
    }
}

import QtQuick
import Veldrin

// A setting that is on or off. A tap anywhere on the line changes it.
SettingRow {
    id: row

    required property CustomToggle toggle

    TouchArea {
        parent: row
        anchors.fill: parent
        z: -1
        onClicked: row.toggle.OnPointerClick()
    }
    ToggleSwitch {
        toggle: row.toggle
        name: row.text
    }
}

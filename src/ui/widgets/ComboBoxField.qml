import QtQuick
import Veldrin

// A list of a controller to choose from. Its entries are found by this one's `objectName` and their text.
DropDown {
    required property TextComboBox list

    model: list.items
    displayText: list.text
    currentIndex: list.selectedItem
    onActivated: index => list.ComboItemClicked(index)
}

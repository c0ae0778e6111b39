import QtQuick
import Veldrin

// A text of the table, in the language that is spoken now: QuendaLabel { group: "Confirmation"; key: "QUIT_TEXT" }.
// Without a group it is one of the general labels; the group "Own" holds the texts without a number.
ThemedText {
    property alias group: content.group
    property alias key: content.key
    property alias prepend: content.prepend
    property alias append: content.append
    property alias alignment: content.alignment // Qt.AlignLeft, Qt.AlignHCenter or Qt.AlignRight

    text: content.text
    // A mirrored look turns left and right around by itself.
    horizontalAlignment: LayoutMirroring.enabled && content.shownAlignment & Qt.AlignRight ? Text.AlignLeft
                                                                                           : content.shownAlignment

    QuendaTextComponent {
        id: content
    }
}

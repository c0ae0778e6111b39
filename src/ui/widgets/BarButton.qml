import QtQuick
import Veldrin

// A button of a controller on a bar or a panel: an icon, with a word below it where there is one. Give it the name of
// the controller's field in plain words as `objectName`, and `name` where no word says what it does.
Item {
    id: look

    required property DualButton button
    property string icon
    property string text
    property string name: text
    property var colors: Theme.barButtons // or mainButtons, tabButtons, teamButtons
    property alias picture: logo.picture // in place of the icon, such as a team's logo
    property bool inRow: false // the word beside the icon, for low bars
    property bool quiet: false // lit only faintly: a tab or a setting, which leaves the full colour to the active tool

    readonly property bool isFaint: quiet && button.isActive
    property color foreground: colors.foreground[isFaint ? 0 : button.buttonState] // as on any other
    property bool tight: false // with words in two lines, where many buttons stand side by side

    readonly property string words: Theme.showButtonText ? button.text || text : ""
    readonly property string shownText: !tight || !words ? words
                                      : words.includes(" ") ? words.replace(" ", "\n")
                                      : words + "\n" // keeps the icons in line

    implicitWidth: shownText ? Math.max(tight ? Theme.touchSize : 60, Math.ceil(content.implicitWidth) + (inRow ? 20 : 12)) : Theme.touchSize
    implicitHeight: shownText && !inRow ? 68 : Theme.touchSize

    Rectangle {
        anchors.fill: parent
        anchors.margins: 2
        radius: Theme.radius
        color: look.isFaint ? Qt.alpha(look.colors.background[look.button.buttonState], 0.25)
             : look.button.isNormal && area.containsMouse ? look.colors.background[1] // as if pressed
             : look.button.isInteractable ? look.colors.background[look.button.buttonState]
             : "transparent"

        Behavior on color {
            ColorAnimation { duration: Theme.motion }
        }
    }
    Grid {
        id: content

        anchors.verticalCenter: parent.verticalCenter
        anchors.left: look.inRow && look.shownText ? parent.left : undefined
        anchors.leftMargin: 10
        anchors.horizontalCenter: look.inRow && look.shownText ? undefined : parent.horizontalCenter
        columns: look.inRow ? 2 : 1
        spacing: look.inRow ? 6 : 4
        horizontalItemAlignment: Grid.AlignHCenter
        verticalItemAlignment: Grid.AlignVCenter

        Icon {
            name: logo.isEmpty ? look.icon : ""
            color: look.quiet && look.button.isNormal && logo.isEmpty ? Qt.alpha(look.foreground, 0.65) : look.foreground

            PictureView {
                id: logo

                anchors.fill: parent
                opacity: look.button.isInteractable ? 1 : 0.4
            }
        }
        ThemedText {
            visible: look.shownText
            text: look.shownText
            horizontalAlignment: Text.AlignHCenter
            size: Theme.labelSize
            color: look.foreground
            opacity: look.button.isNormal && !Theme.isOwn ? 0.7 : 1 // a club's own are as it chose them
        }
    }
    PressArea {
        id: area

        anchors.fill: parent
        button: look.button
        name: look.name
        hint: look.shownText ? "" : look.name
        takesAway: look.icon === "bin"
    }
}

import QtQuick
import Veldrin

// Pages side by side, with arrows and the number of the page below. Give it a model and, as `delegate`, a page of
// `pageWidth` and `pageHeight`.
Item {
    id: look

    required property ScrollSnap pages
    property alias model: list.model
    property alias delegate: list.delegate
    readonly property alias currentItem: list.currentItem
    readonly property real pageWidth: width
    readonly property real pageHeight: list.height

    Connections {
        target: look.pages

        function onShown(page, glides) {
            list.turnTo(page, glides);
        }
    }
    ListView {
        id: list

        property real dragFrom

        function turnTo(page, glides) {
            if (page !== currentIndex)
                cancelFlick(); // as long as it moves, the list goes by the nearest page
            highlightMoveDuration = glides ? 2 * Theme.motion : 0;
            currentIndex = page;
        }

        width: parent.width
        height: parent.height - arrows.height
        orientation: ListView.Horizontal
        snapMode: ListView.SnapToItem
        maximumFlickVelocity: 0 // a swipe turns one page, however fast
        highlightRangeMode: ListView.StrictlyEnforceRange
        boundsBehavior: Flickable.StopAtBounds
        clip: true
        onCurrentIndexChanged: if (moving && currentIndex !== look.pages.currentPage) look.pages.LerpToPage(currentIndex)
        onDragStarted: {
            dragFrom = contentX;
            look.pages.OnBeginDrag();
        }
        onDragEnded: look.pages.OnEndDrag((QuendaText.isRightToLeft ? -1 : 1) * (contentX - dragFrom))
        Component.onCompleted: turnTo(look.pages.currentPage, false)

        WheelHandler {
            orientation: Qt.Horizontal
            onWheel: event => look.pages.LerpToPage(look.pages.currentPage
                                                    + (event.angleDelta.x < 0 !== QuendaText.isRightToLeft ? 1 : -1))
        }
    }
    Row {
        id: arrows

        anchors.bottom: parent.bottom
        anchors.horizontalCenter: parent.horizontalCenter

        IconButton {
            objectName: "Left Arrow"
            icon: QuendaText.isRightToLeft ? "chevron-right" : "chevron-left"
            name: QuendaText.Own.previousPage
            onClicked: look.pages.OnLeftArrowClicked()
        }
        ThemedText {
            width: 64
            height: parent.height
            horizontalAlignment: Text.AlignHCenter
            verticalAlignment: Text.AlignVCenter
            text: look.pages.indicator
            color: Theme.mute
        }
        IconButton {
            objectName: "Right Arrow"
            icon: QuendaText.isRightToLeft ? "chevron-left" : "chevron-right"
            name: QuendaText.Own.nextPage
            onClicked: look.pages.OnRightArrowClicked()
        }
    }
}

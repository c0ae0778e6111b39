import QtQuick

// Beside a list whose model starts anew with each change: that stays where it is, instead of going to its top.
Item {
    id: look

    required property var list
    property real place

    Connections {
        target: look.list.model

        function onModelAboutToBeReset() {
            look.place = look.list.contentY;
        }
    }
    Connections {
        target: look.list

        function onCountChanged() { // comes last, also when there are as many as before
            look.list.forceLayout();
            look.list.contentY = Math.max(0, Math.min(look.place, look.list.contentHeight - look.list.height));
        }
    }
}

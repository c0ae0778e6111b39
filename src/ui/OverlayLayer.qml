import QtQuick
import Veldrin

// Holds the looks of dialogs or of pop-ups. Each is loaded when it first opens, and stays.
Item {
    id: layer

    property Item place: layer // that the looks lie in
    property var looks: ({})

    LayoutMirroring.enabled: QuendaText.isRightToLeft
    LayoutMirroring.childrenInherit: true

    function lookOf(name, controller) {
        if (!looks[name]) {
            const look = Qt.createComponent(name + ".qml");
            if (look.status !== Component.Ready)
                console.error(look.errorString());
            looks[name] = look.createObject(place, controller);
        }
        return looks[name];
    }
}

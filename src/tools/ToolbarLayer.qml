import QtQuick
import Veldrin

// Shows the toolbars.
OverlayLayer {
    id: layer

    required property ToolbarController toolbars

    Connections {
        target: layer.toolbars

        function onOpened(toolbar, name) {
            layer.lookOf(name, {toolbar: toolbar, toolbars: layer.toolbars});
        }
    }
}

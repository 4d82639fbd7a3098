import QtQuick

import Orvo.Organization

// The base of the board's tiles. While the board scrolls, a view is reused for other tiles.
Item {
    id: root

    required property schemeTile item
    required property bool isUsed
    required property bool isEditable

    // The item that takes the focus.
    property Item control: null

    signal focused(tile: schemeTile)

    function dropFocus() {
        if (control?.activeFocus) // the reused view would keep the focus for another tile
            control.focus = false;
    }

    x: item.place.x
    y: item.place.y
    width: item.place.width
    height: item.place.height
    visible: isUsed
    onIsUsedChanged: dropFocus()

    Connections {
        target: root.control

        function onActiveFocusChanged() {
            if (root.control.activeFocus)
                root.focused(root.item);
        }
    }
}

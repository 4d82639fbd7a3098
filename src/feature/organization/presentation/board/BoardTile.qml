import QtQuick

import Orvo.Organization

// A place on the board, whose view is used for one tile after the other.
Item {
    id: root

    required property schemeTile item
    required property bool isUsed
    required property bool isEditable

    // What takes the keyboard.
    property Item control: null

    signal reached(tile: schemeTile)

    function leave() {
        if (control?.activeFocus) // it would go on to another tile
            control.focus = false;
    }

    x: item.place.x
    y: item.place.y
    width: item.place.width
    height: item.place.height
    visible: isUsed
    onIsUsedChanged: leave()

    Connections {
        target: root.control

        function onActiveFocusChanged() {
            if (root.control.activeFocus)
                root.reached(root.item);
        }
    }
}

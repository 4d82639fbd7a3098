import QtQuick

import Orvo.Ui

// The shadow of a dialog's title on the content that is scrolled below it, as wide as the dialog.
// Declare it after that content, in the same parent.
Item {
    id: root

    required property real padding // between the parent and the dialog's edges
    property alias active: shadow.active

    x: -padding
    width: parent.width + 2 * padding
    height: 32
    clip: true

    EdgeShadow {
        id: shadow

        y: -height
        width: parent.width
        height: 64
    }
}

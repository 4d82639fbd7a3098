import QtQuick

import Orvo.Ui

// The shadow of a dialog's title on what is scrolled under it, as wide as the dialog. It stands over
// that, in the same parent.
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

import QtQuick

import Orvo.Ui

ContentBox {
    id: root

    // The colour around the panel. If it is set, it covers the corners of the content, so that they
    // look rounded, too.
    property color surroundings: "transparent"

    background: Rectangle {
        radius: 24
        color: AppTheme.white
    }

    data: Rectangle {
        anchors.fill: parent
        anchors.margins: -border.width
        z: 1
        visible: root.surroundings.a > 0
        radius: 24 + border.width
        color: "transparent"
        border.width: 10 // wide enough to cover the corners
        border.color: root.surroundings
    }
}

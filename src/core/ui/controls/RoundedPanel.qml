import QtQuick

import Orvo.Ui

ContentBox {
    id: root

    // With the colour around the panel, contents that fill it get its round corners too.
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
        border.width: 10 // reaches the corners
        border.color: root.surroundings
    }
}

import QtQuick

import Orvo.Ui

// Marks the control that has the focus, on light and dark backgrounds. Controls show it while their
// `visualFocus` is true.
Item {
    id: root

    property real radius: 4
    property real distance: 4 // from the control

    Rectangle {
        id: ring

        anchors.fill: parent
        anchors.margins: -root.distance
        radius: root.radius + root.distance
        color: "transparent"
        border.width: 2
        border.color: AppTheme.textDark
    }

    Rectangle {
        anchors.fill: ring
        anchors.margins: 2
        radius: ring.radius - 2
        color: "transparent"
        border.color: AppTheme.white
    }
}

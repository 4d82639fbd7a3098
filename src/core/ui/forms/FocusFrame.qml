import QtQuick

import Orvo.Ui

// Shows which control has the keyboard, on light and on dark ground. Made visible by a control's
// `visualFocus`.
Item {
    id: root

    property real radius: 4
    property real distance: 4 // from what it surrounds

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

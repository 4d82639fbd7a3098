import QtQuick

import Orvo.Ui

// A clickable area that changes its colour while it is hovered or pressed.
KitTapArea {
    id: root

    property color hoverColor: AppTheme.greyBackground

    background: Rectangle {
        radius: 12
        color: root.isTouched ? root.hoverColor : "transparent"

        Behavior on color {
            ColorAnimation {
                duration: 200
            }
        }

        FocusFrame {
            anchors.fill: parent
            visible: root.visualFocus
            radius: parent.radius
            distance: 0
        }
    }
}

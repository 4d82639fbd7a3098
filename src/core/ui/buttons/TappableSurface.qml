import QtQuick

import Orvo.Ui

// A view that can be clicked and is coloured under the pointer, or while a finger presses it.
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

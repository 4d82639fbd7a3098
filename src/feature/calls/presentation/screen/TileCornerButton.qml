import QtQuick

import Orvo.Ui

// A small round button or mark over a picture.
KitTapArea {
    id: root

    required property string icon
    property real iconSize: 24

    padding: 4

    contentItem: SvgIcon {
        icon: root.icon
        size: root.iconSize
    }

    background: Rectangle {
        radius: width / 2
        color: AppTheme.white
        opacity: root.isTouched ? 1 : 0.8

        FocusFrame {
            anchors.fill: parent
            visible: root.visualFocus
            radius: parent.radius
            distance: 0
        }
    }
}

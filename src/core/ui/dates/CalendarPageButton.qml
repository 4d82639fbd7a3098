import QtQuick

import Orvo.Ui

// Shows the previous or next month. If there is no such month, the button is disabled and only has
// an outline.
KitTapArea {
    id: root

    required property string icon

    implicitWidth: 36
    implicitHeight: 36
    padding: 6

    background: Rectangle {
        radius: height / 2
        color: root.enabled ? AppTheme.greyBackground : "transparent"
        border.width: root.enabled ? 0 : 1
        border.color: AppTheme.borderGrey

        FocusFrame {
            anchors.fill: parent
            visible: root.visualFocus
            radius: parent.radius
            distance: 0
        }
    }

    contentItem: SvgIcon {
        icon: root.icon
        tint: root.enabled ? "transparent" : AppTheme.borderGrey
    }
}

import QtQuick

import Orvo.Ui

// A tab that lists either the windows or the screens that can be shared.
KitTapArea {
    id: root

    required property bool selected

    horizontalPadding: 16
    verticalPadding: 8

    Accessible.role: Accessible.PageTab
    Accessible.selected: selected

    contentItem: AppText {
        text: root.text
        style: AppTextStyles.regular16.withColor(root.selected ? AppTheme.white : root.enabled ? AppTheme.textDark : AppTheme.darkGrey)
        Accessible.ignored: true
    }

    background: Rectangle {
        radius: height / 2
        color: root.selected ? AppTheme.textDark : root.enabled ? AppTheme.white : AppTheme.greyBackground
        border.width: 1
        border.color: root.selected || root.enabled ? AppTheme.textDark : AppTheme.borderGrey

        FocusFrame {
            anchors.fill: parent
            visible: root.visualFocus
            radius: parent.radius
            distance: 2
        }
    }
}

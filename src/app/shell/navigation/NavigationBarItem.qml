import QtQuick

import Orvo.Ui

// A link in the main navigation.
KitTapArea {
    id: root

    property bool selected: false
    property bool badge: false // shown if there are unread contents

    Accessible.role: Accessible.PageTab
    Accessible.selected: selected

    background: FocusFrame {
        visible: root.visualFocus
        distance: 8
    }

    contentItem: AppText {
        text: root.text
        style: root.selected ? AppTheme.navigationItems.selectedStyle : AppTheme.navigationItems.normalStyle
        Accessible.ignored: true
    }

    AccentDot {
        x: parent.width + 2
        y: -2
        visible: root.badge
    }
}

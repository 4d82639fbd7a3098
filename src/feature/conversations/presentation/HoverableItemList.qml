import QtQuick

import Orvo.Ui

// A list of conversations or search results. Arrow keys move between the rows; the dividers next to
// a hovered row are hidden.
KeyboardList {
    id: root

    property int hoveredIndex: -1

    spacing: 1
    rowHeight: {
        const detail = AppTheme.listItems.detailStyle.lineHeight;
        return AppTheme.listItems.titleStyle.lineHeight + (AppTheme.isMobilePlatform ? 46 + 2 * detail : 60 + detail);
    }

    Accessible.role: Accessible.List

    AppScrollBar.vertical: AppScrollBar {
        bottomPadding: 20 // keeps clear of the page's rounded corner
    }
}

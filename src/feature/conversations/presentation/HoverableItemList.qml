import QtQuick

import Orvo.Ui

// A list of conversations or of what was found in them. Arrow keys lead through the rows; the line
// between two of them gives way to the pointer.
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
        bottomPadding: 20 // the round corner of the page is there
    }
}

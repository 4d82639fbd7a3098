import QtQuick

import Orvo.Ui

// Tells its content how much room to leave at the sides of the window.
ContentBox {
    property real maximumContentWidth: 0
    readonly property real sidePadding: Math.max(AppTheme.isMobilePlatform ? 24 : 0, (width - maximumContentWidth) / 2)

    implicitWidth: implicitContentWidth
}

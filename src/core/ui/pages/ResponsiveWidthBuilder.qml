import QtQuick

import Orvo.Ui

// A box whose `sidePadding` tells its content how much space to leave on both sides.
ContentBox {
    property real maxContentWidth: 0
    readonly property real sidePadding: Math.max(AppTheme.isMobilePlatform ? 24 : 0, (width - maxContentWidth) / 2)

    implicitWidth: implicitContentWidth
}

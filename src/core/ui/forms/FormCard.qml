import QtQuick

import Orvo.Ui

// The white card behind a part of a form. Phones have no space for its frame.
ContentBox {
    id: root

    property real radius: 24
    property color borderColor: FormColors.cardBorder

    padding: AppTheme.isMobilePlatform ? 0 : 48

    background: Rectangle {
        radius: root.radius
        border.width: AppTheme.isMobilePlatform ? 0 : 1
        border.color: root.borderColor
        color: AppTheme.white
    }
}

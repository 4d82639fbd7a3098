import QtQuick

import Orvo.Ui

// An icon that can be clicked. On phones the area for the finger is larger than a small icon.
KitTapArea {
    id: root

    required property string icon
    property real size: 24
    property color tint: "transparent"

    focusPolicy: Qt.TabFocus // a click leaves the keyboard where the user writes
    padding: AppTheme.isMobilePlatform ? Math.max(0, (48 - size) / 2) : 0

    contentItem: SvgIcon {
        icon: root.icon
        size: root.size
        tint: root.tint
    }
}

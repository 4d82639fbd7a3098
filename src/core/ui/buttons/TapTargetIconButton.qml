import QtQuick

import Orvo.Ui

// A button that shows only an icon. On phones its touch area is at least 48 pixels wide and high.
KitTapArea {
    id: root

    required property string icon
    property real size: 24
    property color tint: "transparent"

    focusPolicy: Qt.TabFocus // a click must not take the focus from a text field
    padding: AppTheme.isMobilePlatform ? Math.max(0, (48 - size) / 2) : 0

    contentItem: SvgIcon {
        icon: root.icon
        size: root.size
        tint: root.tint
    }
}

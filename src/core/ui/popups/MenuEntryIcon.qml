import QtQuick

import Orvo.Ui

// The icon of a menu entry, optionally on a round background.
Rectangle {
    id: root

    property string icon
    property bool isColored: false // the icon keeps its own colours
    property color tint

    visible: icon !== ""
    implicitWidth: 24
    implicitHeight: 24
    radius: 12
    color: "transparent"

    SvgIcon {
        readonly property bool hasBackground: root.color.a > 0

        anchors.centerIn: parent
        icon: root.icon
        size: hasBackground ? 12 : 24
        tint: {
            if (root.isColored)
                return "transparent";
            return hasBackground ? AppTheme.white : root.tint;
        }
    }
}

import QtQuick

import Orvo.Ui

// A button in one of the theme's styles. The texts and icons in it inherit its content colour.
KitTapArea {
    id: root

    property appButtonStyle style
    property real radius: style.cornerRadius
    property bool selected: false
    // A loading button can't be pressed.
    property bool loading: false

    property color fillColor: {
        if (loading)
            return AppTheme.loadingFill;
        return style.background.given ? stateColor(style.background) : "transparent";
    }
    property color contentColor: {
        if (loading)
            return AppTheme.loadingContent;
        return style.foreground.given ? stateColor(style.foreground) : AppTheme.textDark;
    }

    function stateColor(colors) {
        return colors.resolveStateColor(enabled, isTouched, selected);
    }

    enabled: action !== null && !loading
    palette.windowText: contentColor

    background: Rectangle {
        radius: Math.min(root.radius, height / 2)
        color: root.fillColor
        border.width: root.style.border.width
        border.pixelAligned: false
        border.color: root.stateColor(root.style.border.colors)

        FocusFrame {
            anchors.fill: parent
            visible: root.visualFocus
            radius: parent.radius
            distance: 0
        }
    }
}

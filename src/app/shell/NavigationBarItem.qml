import QtQuick
import QtQuick.Templates as T

import Orvo.Ui

// One destination of the main navigation.
T.AbstractButton {
    id: root

    property bool selected: false
    property bool badge: false // something new waits there

    readonly property textStyle style: selected ? AppTheme.navigationItems.selectedStyle : AppTheme.navigationItems.normalStyle

    implicitWidth: contentItem.implicitWidth
    implicitHeight: 32
    hoverEnabled: true
    focusPolicy: Qt.TabFocus
    Keys.onReturnPressed: click()
    Keys.onEnterPressed: click()

    Accessible.role: Accessible.PageTab
    Accessible.name: text
    Accessible.selected: selected

    contentItem: AppText {
        text: root.text
        style: root.style
        verticalAlignment: Text.AlignVCenter
    }

    background: Rectangle {
        x: -8
        width: root.width + 16
        radius: 8
        color: "transparent"
        border.width: root.visualFocus ? 2 : 0
        border.color: AppTheme.textDark
    }

    Rectangle {
        x: parent.width + 2
        y: 2
        width: 9
        height: 9
        radius: 4.5
        color: AppTheme.magenta
        visible: root.badge
    }

    HoverHandler {
        cursorShape: Qt.PointingHandCursor
    }
}

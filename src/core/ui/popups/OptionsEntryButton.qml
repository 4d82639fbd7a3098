import QtQuick
import QtQuick.Layouts

import Orvo.Ui

// An entry of a popup menu.
KitFlatButton {
    id: root

    // The entry's position in its menu. The first and last entries have rounded corners.
    enum QVMenuItemPosition { Only, Leading, Center, Trailing }

    property int position: OptionsEntryButton.Center
    property string icon
    property bool reservesIconSpace: icon !== "" // keeps the texts of all entries aligned
    property bool isIconColored: false // the icon keeps its own colours
    property color iconFill: "transparent"
    default property alias content: contentBox.content

    readonly property bool isFirst: position === OptionsEntryButton.Only || position === OptionsEntryButton.Leading
    readonly property bool isLast: position === OptionsEntryButton.Only || position === OptionsEntryButton.Trailing

    style: AppTheme.menuButton
    leftPadding: 16
    topPadding: 16
    rightPadding: 24
    bottomPadding: 8

    Accessible.role: Accessible.MenuItem

    contentItem: RowLayout {
        spacing: 8

        MenuEntryIcon {
            visible: root.reservesIconSpace
            icon: root.icon
            isColored: root.isIconColored
            color: root.iconFill
            tint: root.contentColor
        }

        ContentBox {
            id: contentBox

            Layout.fillWidth: true
            Layout.rightMargin: 16
        }
    }

    background: Item {
        Rectangle {
            anchors.fill: parent
            radius: root.isFirst || root.isLast ? 12 : 0
            color: root.fillColor
        }
        Rectangle {
            visible: !root.isFirst
            width: parent.width
            height: parent.height / 2
            color: root.fillColor
        }
        Rectangle {
            visible: !root.isLast
            y: parent.height - height
            width: parent.width
            height: parent.height / 2
            color: root.fillColor
        }
        FocusFrame {
            anchors.fill: parent
            visible: root.visualFocus
            radius: 12
            distance: -2
        }
    }
}

import QtQuick

import Orvo.Conversations
import Orvo.Ui

// The base of all rows in a HoverableItemList.
KitTapArea {
    id: root

    required property HoverableItemList list
    required property int index

    readonly property bool isMarked: hovered || hasShownFocus

    hasShownFocus: activeFocus && list.focusShown
    width: list.width - 12
    height: list.rowHeight
    horizontalPadding: 12
    verticalPadding: 12
    focusPolicy: Qt.ClickFocus // arrow keys move between rows

    Accessible.role: Accessible.ListItem

    onHoveredChanged: {
        if (hovered)
            list.hoveredIndex = index;
        else if (list.hoveredIndex === index)
            list.hoveredIndex = -1;
    }

    background: Item {
        Rectangle {
            anchors.fill: parent
            radius: 12
            color: AppTheme.greyBackground
            visible: root.isTouched
        }

        FadingDivider {
            anchors.top: parent.bottom
            width: parent.width
            color: AppTheme.greyBackground
            duration: 200
            // The list can be destroyed before its rows.
            shown: root.index + 1 < root.list?.count && ![root.index, root.index + 1].includes(root.list.hoveredIndex)
        }

        FocusFrame {
            anchors.fill: parent
            visible: root.hasShownFocus
            radius: 12
            distance: 0
        }
    }
}

pragma ComponentBehavior: Bound

import QtQuick

import Orvo.Conversations
import Orvo.Ui

// The rows of the conversation list. Arrow keys lead through them, Enter opens a conversation and
// Delete offers to remove it.
KeyboardList {
    id: root

    readonly property bool isFarDown: contentY - originY > 2 * height
    property int hoveredIndex: -1

    signal shownRowsChanged(int first, int last)

    function reportShownRows() {
        const first = Math.max(0, rowAt(0));
        shownRowsChanged(first, first + rowsOfPage + 1);
    }

    spacing: 1
    rowHeight: AppTheme.listItems.titleStyle.lineHeight + 56 + AppTheme.listItems.detailStyle.lineHeight + 4

    Accessible.role: Accessible.List

    onContentYChanged: reportShownRows()
    onHeightChanged: reportShownRows()

    AppScrollBar.vertical: AppScrollBar {}

    delegate: ConversationTile {
        id: tile

        required property int index

        width: root.width - 12
        height: root.rowHeight
        focusShown: root.focusShown
        dividerShown: index + 1 < root.count && root.hoveredIndex !== index && root.hoveredIndex !== index + 1
        action: () => AppNavigator.chatRequested(item.interlocutor)
        onRemovalRequested: AppNavigator.pushRequested("removeConversationDialog", item.interlocutor)
        onHoveredChanged: {
            if (hovered)
                root.hoveredIndex = index;
            else if (root.hoveredIndex === index)
                root.hoveredIndex = -1;
        }

        Keys.onDeletePressed: removalRequested()
    }

    FadeSwitch {
        parent: root
        anchors.horizontalCenter: parent.horizontalCenter
        y: 12
        width: toLatest.width
        height: toLatest.height
        isShown: root.isFarDown

        SmallIconButton {
            id: toLatest

            icon: IconAssets.chevron_arrow_up_small
            text: qsTr("To the latest")
            action: () => toTop.start()
        }
    }

    NumberAnimation {
        id: toTop

        target: root
        property: "contentY"
        to: root.originY
        duration: 300
        easing.type: Easing.BezierSpline
        easing.bezierCurve: [0.25, 0.46, 0.45, 0.94, 1, 1]
    }
}

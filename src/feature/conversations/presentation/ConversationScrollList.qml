pragma ComponentBehavior: Bound

import QtQuick

import Orvo.Conversations
import Orvo.Ui

// The rows of the conversation list. Arrow keys lead through them, Enter opens a conversation and
// Delete offers to remove it.
ListView {
    id: root

    readonly property real rowHeight: AppTheme.listItems.titleStyle.lineHeight + 56 + AppTheme.listItems.detailStyle.lineHeight + 4
    readonly property int rowsOfPage: Math.max(1, Math.floor(height / (rowHeight + spacing)))
    readonly property bool isFarDown: contentY - originY > 2 * height
    property int hoveredIndex: -1
    property bool focusShown: false

    signal shownRowsChanged(int first, int last)

    function rowAt(y: real): int {
        return Math.floor((contentY - originY + y) / (rowHeight + spacing));
    }

    function reportShownRows() {
        const first = Math.max(0, rowAt(0));
        shownRowsChanged(first, first + rowsOfPage + 1);
    }

    // From the row that has the keyboard, or from those in sight when that has left it.
    function moveBy(rows: int) {
        const first = rowAt(rowHeight);
        const isInSight = currentIndex >= first - 1 && currentIndex <= first + rowsOfPage;
        moveTo((isInSight ? currentIndex : first) + rows);
    }

    function moveTo(index: int) {
        currentIndex = Math.max(0, Math.min(count - 1, index));
        positionViewAtIndex(currentIndex, ListView.Contain);
    }

    spacing: 1
    boundsBehavior: Flickable.StopAtBounds
    clip: true
    reuseItems: true
    keyNavigationEnabled: false
    highlightFollowsCurrentItem: false // it may go up without the user

    Accessible.role: Accessible.List

    onContentYChanged: reportShownRows()
    onHeightChanged: reportShownRows()

    Keys.onPressed: event => {
        focusShown = true;
        const moves = {
            [Qt.Key_Up]: () => moveBy(-1),
            [Qt.Key_Down]: () => moveBy(1),
            [Qt.Key_PageUp]: () => moveBy(-rowsOfPage),
            [Qt.Key_PageDown]: () => moveBy(rowsOfPage),
            [Qt.Key_Home]: () => moveTo(0),
            [Qt.Key_End]: () => moveTo(count - 1)
        };
        event.accepted = event.key in moves;
        if (event.accepted)
            moves[event.key]();
    }

    FocusMoves {
        area: root
        isScrollable: root.count > 0
        onMovedTo: {
            if (reason !== Qt.OtherFocusReason)
                root.focusShown = reason !== Qt.MouseFocusReason;
        }
    }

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

import QtQuick

import Orvo.Ui

// A list whose rows are equally high. It is one stop of the keyboard, whose arrows lead through the
// rows.
ListView {
    id: root

    required property real rowHeight

    readonly property int rowsOfPage: Math.max(1, Math.floor(height / (rowHeight + spacing)))
    property bool focusShown: false // by the row that has the keyboard

    function rowAt(y: real): int {
        return Math.floor((contentY - originY + y) / (rowHeight + spacing));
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
        if (currentItem)
            currentItem.focus = true; // it may have been the current one before it was built
    }

    // From a field above the list.
    function enter(index: int) {
        if (count === 0)
            return;
        moveTo(index);
        forceActiveFocus(Qt.TabFocusReason);
    }

    boundsBehavior: Flickable.StopAtBounds
    clip: true
    reuseItems: true
    keyNavigationEnabled: false
    highlightFollowsCurrentItem: false // it may move without the user

    Keys.onPressed: event => {
        const moves = {
            [Qt.Key_Up]: () => moveBy(-1),
            [Qt.Key_Down]: () => moveBy(1),
            [Qt.Key_PageUp]: () => moveBy(-rowsOfPage),
            [Qt.Key_PageDown]: () => moveBy(rowsOfPage),
            [Qt.Key_Home]: () => moveTo(0),
            [Qt.Key_End]: () => moveTo(count - 1)
        };
        event.accepted = event.key in moves;
        if (!event.accepted)
            return;
        focusShown = true;
        moves[event.key]();
    }

    FocusMoves {
        area: root
        isScrollable: root.count > 0
        onMovedTo: item => {
            if (reason !== Qt.OtherFocusReason)
                root.focusShown = reason !== Qt.MouseFocusReason;
            if (item === root && root.count > 0)
                root.moveBy(0);
            else if (reason === Qt.MouseFocusReason) // a new row of moveTo() has no position yet
                root.currentIndex = root.rowAt(item.mapToItem(root, 0, item.height / 2).y);
        }
    }
}

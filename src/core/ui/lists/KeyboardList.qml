import QtQuick

import Orvo.Ui

// A list whose rows all have the same height. It is a single tab stop; the arrow keys move between
// the rows.
ListView {
    id: root

    required property real rowHeight

    readonly property int rowsOfPage: Math.max(1, Math.floor(height / (rowHeight + spacing)))
    property bool focusShown: false // whether the focused row shows its focus frame

    function rowAt(y: real): int {
        return Math.floor((contentY - originY + y) / (rowHeight + spacing));
    }

    // Starts from the current row, or from the first visible row if the current one is scrolled out
    // of view.
    function moveBy(rows: int) {
        const first = rowAt(rowHeight);
        const isInView = currentIndex >= first - 1 && currentIndex <= first + rowsOfPage;
        moveTo((isInView ? currentIndex : first) + rows);
    }

    function moveTo(index: int) {
        currentIndex = Math.max(0, Math.min(count - 1, index));
        positionViewAtIndex(currentIndex, ListView.Contain);
        if (currentItem)
            currentItem.focus = true; // it may have become current before it was created
    }

    // Moves the focus into the list, such as from a search field above it.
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
    highlightFollowsCurrentItem: false // the list must not scroll when the current row moves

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
        onPointerUsed: root.focusShown = false
        onMovedTo: item => {
            if (reason !== Qt.OtherFocusReason)
                root.focusShown = reason !== Qt.MouseFocusReason;
            if (item === root && root.count > 0)
                root.moveBy(0);
            else if (reason === Qt.MouseFocusReason) // not for keys: new rows have no position yet
                root.currentIndex = root.rowAt(item.mapToItem(root, 0, item.height / 2).y);
        }
    }
}

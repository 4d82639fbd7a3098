pragma ComponentBehavior: Bound

import QtQuick

import Orvo.Contacts
import Orvo.Ui

// The rows of the contact tree. Arrow keys lead through them; left and right fold groups, Enter
// opens a chat, and while people are chosen, the blank ticks.
ListView {
    id: root

    required property ContactsViewCubit cubit

    readonly property int rowHeight: 48
    readonly property int rowsOfPage: Math.max(1, Math.floor(height / rowHeight))
    property bool focusShown: false
    property real choiceOpenness: cubit.state.isChoosing ? 1 : 0

    Behavior on choiceOpenness {
        NumberAnimation {
            duration: 300
            easing.type: Easing.BezierSpline
            easing.bezierCurve: [0.645, 0.045, 0.355, 1, 1, 1]
        }
    }

    // From the row that has the keyboard, or from those in sight when that has left it.
    function moveBy(rows: int) {
        const first = Math.ceil((contentY - originY) / rowHeight);
        const isInSight = currentIndex >= first - 1 && currentIndex <= first + rowsOfPage;
        moveTo((isInSight ? currentIndex : first) + rows);
    }

    function moveTo(index: int) {
        currentIndex = Math.max(0, Math.min(count - 1, index));
        positionViewAtIndex(currentIndex, ListView.Contain);
    }

    function fold(isExpanded: bool) {
        const row = (currentItem as ContactTreeRow)?.item;
        if (row?.isGroup && row.count > 0 && row.isExpanded !== isExpanded)
            cubit.toggleContactGroupExpanded(row.key);
    }

    objectName: "contactTree"
    model: cubit.rows
    boundsBehavior: Flickable.StopAtBounds
    clip: true
    reuseItems: true
    activeFocusOnTab: true
    keyNavigationEnabled: false
    highlightFollowsCurrentItem: false // it may move without the user
    topMargin: 4
    bottomMargin: 12

    Accessible.role: Accessible.Tree
    Accessible.name: qsTr("Contacts")

    Keys.onPressed: event => {
        focusShown = true;
        const moves = {
            [Qt.Key_Up]: () => moveBy(-1),
            [Qt.Key_Down]: () => moveBy(1),
            [Qt.Key_PageUp]: () => moveBy(-rowsOfPage),
            [Qt.Key_PageDown]: () => moveBy(rowsOfPage),
            [Qt.Key_Home]: () => moveTo(0),
            [Qt.Key_End]: () => moveTo(count - 1),
            [Qt.Key_Left]: () => fold(false),
            [Qt.Key_Right]: () => fold(true)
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

    AppScrollBar.vertical: AppScrollBar {
        style: AppTheme.smallScrollbar
    }

    delegate: ContactTreeRow {
        width: root.width - 12
        height: root.rowHeight
        cubit: root.cubit
        focusShown: root.focusShown
        choiceOpenness: root.choiceOpenness
    }
}

pragma ComponentBehavior: Bound

import QtQuick

import Orvo.Contacts
import Orvo.Ui

// The rows of the contact tree. Arrow keys lead through them; left and right fold groups, Enter
// opens a chat, and while people are chosen, the blank ticks.
ListView {
    id: root

    required property ContactsViewCubit cubit

    readonly property int rowsOfPage: Math.max(1, Math.floor(height / 48))
    property bool focusShown: false

    function moveTo(index: int) {
        currentIndex = Math.max(0, Math.min(count - 1, index));
    }

    function fold(isExpanded: bool) {
        const row = (currentItem as ContactTreeRow)?.item;
        if (row?.isGroup && row.count > 0 && row.isExpanded !== isExpanded)
            cubit.toggleContactGroupExpanded(row.key);
    }

    model: cubit.rows
    boundsBehavior: Flickable.StopAtBounds
    clip: true
    reuseItems: true
    activeFocusOnTab: true
    keyNavigationEnabled: true
    highlightMoveDuration: 0
    topMargin: 4
    bottomMargin: 12

    Accessible.role: Accessible.Tree
    Accessible.name: qsTr("Contacts")

    Keys.onPressed: event => {
        focusShown = true;
        const moves = {
            [Qt.Key_Home]: 0,
            [Qt.Key_End]: count - 1,
            [Qt.Key_PageUp]: currentIndex - rowsOfPage,
            [Qt.Key_PageDown]: currentIndex + rowsOfPage
        };
        event.accepted = event.key in moves;
        if (event.accepted)
            moveTo(moves[event.key]);
    }
    Keys.onLeftPressed: fold(false)
    Keys.onRightPressed: fold(true)

    FocusMoves {
        area: root
        onMovedTo: root.focusShown = reason === Qt.TabFocusReason || reason === Qt.BacktabFocusReason
    }

    AppScrollBar.vertical: AppScrollBar {
        style: AppTheme.smallScrollbar
    }

    delegate: ContactTreeRow {
        width: root.width - 12
        cubit: root.cubit
        focusShown: root.focusShown
    }
}

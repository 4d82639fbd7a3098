import QtQuick

import Orvo.Chat
import Orvo.Ui

// The messages of a chat, the newest at the bottom. What is looked at stays in its place while
// messages come and go around it.
ListView {
    id: root

    required property ChatMessagesCubit cubit
    required property var interlocutor
    required property url attachmentsView
    required property real bubbleWidth
    property bool isInFront: false // so that what is in sight is being read

    property var anchor: null // what stays in its place while others change

    // How far the newest message is below the lower edge.
    readonly property real distanceToNewest: Math.max(0, originY + contentHeight - contentY - height)

    function goToNewest(): void {
        cubit.goToNewest();
        positionViewAtBeginning();
    }

    function stayAtNewest(): void {
        positionViewAtBeginning();
    }

    function stayAbove(distance: real): void {
        forceLayout();
        scrollBy(-distance);
    }

    function rowAt(y: real): int {
        return indexAt(width / 2, contentY + Math.min(Math.max(y, 0), height - 1));
    }

    // A message counts as seen when its end or a good part of it is in sight.
    function isSeen(row: int): bool {
        const message = itemAtIndex(row);
        const visibleEnd = contentY + height - message.y;
        const visibleHeight = visibleEnd - Math.max(0, contentY - message.y);
        return visibleEnd > message.height - 50 || visibleHeight >= 0.4 * message.height;
    }

    // The lowest message in sight. Nothing at the newest one: then new ones come into sight.
    function findAnchor(): var {
        forceLayout();
        noteInSight();
        const message = itemAtIndex(Math.max(0, rowAt(height)));
        if (cubit.state.isAtNewest || message === null)
            return null;
        return {
            key: message.item.key,
            end: message.y + message.height - contentY
        };
    }

    function keepInPlace(anchor: var): void {
        if (cubit.state.isAtNewest)
            positionViewAtBeginning();
        const row = anchor === null ? -1 : cubit.rowOf(anchor.key);
        if (row < 0)
            return;
        forceLayout();
        if (itemAtIndex(row) === null)
            positionViewAtIndex(row, ListView.End);
        const message = itemAtIndex(row);
        const distance = message.y + message.height - contentY - anchor.end;
        if (Math.abs(distance) >= 1)
            contentY += distance;
    }

    // The list only guesses how high the rows are that it doesn't show.
    function noteInSight(): void {
        const newest = itemAtIndex(0);
        const isEnd = newest !== null && newest.y + newest.height + headerItem.height - contentY - height < 1;
        if (count > 0)
            cubit.noteInSight(Math.max(0, rowAt(height)), isEnd);
    }

    function noteVisibleRows(): void {
        if (count === 0)
            return;
        noteInSight();
        const newest = Math.max(0, rowAt(height));
        const oldest = rowAt(0);
        cubit.setVisibleRows(newest, oldest < 0 ? count - 1 : oldest);
        if (isInFront && itemAtIndex(newest))
            cubit.reportSeen(isSeen(newest) ? newest : newest + 1);
    }

    function noteVisibleRowsSoon(): void {
        Qt.callLater(noteVisibleRows);
    }

    // From the list to the lowest message in sight. The list gives it to what had it last, which may
    // be out of sight by now, or gone from its loader.
    function passKeyboard(): void {
        const holder = Window.activeFocusItem;
        const y = activeFocus ? holder.mapToItem(root, 0, 0).y : 0;
        if (activeFocus && (holder === root || holder instanceof Loader || y + holder.height <= 0 || y >= height))
            goToRow(Math.max(0, rowAt(height)));
    }

    // A message that is scrolled away can't have it.
    function keepKeyboard(message: Item): void {
        for (let item = Window.activeFocusItem; item; item = item.parent) {
            if (item === message)
                forceActiveFocus();
        }
    }

    // Gives a message the keyboard, with which its text can be read, selected and copied.
    function goToRow(row: int): void {
        if (row < 0 || row >= count)
            return;
        positionViewAtIndex(row, ListView.Contain);
        itemAtIndex(row).takeKeyboard();
    }

    function scrollBy(distance: real): void {
        contentY = Math.max(originY, Math.min(originY + contentHeight - height, contentY + distance));
    }

    objectName: "chatMessages"
    model: cubit.messages
    verticalLayoutDirection: ListView.BottomToTop
    reuseItems: true
    cacheBuffer: 200
    boundsBehavior: Flickable.StopAtBounds
    clip: true
    activeFocusOnTab: true
    currentIndex: -1
    keyNavigationEnabled: false

    onContentYChanged: noteVisibleRowsSoon()
    // A title that has two lines for a moment must not push the newest message out of sight.
    onHeightChanged: {
        if (cubit.state.isAtNewest)
            Qt.callLater(stayAtNewest);
        noteVisibleRowsSoon();
    }
    onIsInFrontChanged: noteVisibleRowsSoon()
    onActiveFocusChanged: Qt.callLater(passKeyboard)

    Accessible.role: Accessible.List
    Accessible.name: qsTr("Messages")

    Keys.onPressed: event => {
        const distances = {
            [Qt.Key_PageUp]: -height,
            [Qt.Key_PageDown]: height,
            [Qt.Key_Home]: -contentHeight
        };
        if (event.key === Qt.Key_End)
            goToNewest();
        else if (event.key in distances)
            scrollBy(distances[event.key]);
        else
            return;
        event.accepted = true;
    }

    AppScrollBar.vertical: AppScrollBar {}

    delegate: ChatMessageView {
        x: AppTheme.isMobilePlatform ? 12 : 24
        width: root.width - 2 * x // qmllint disable unqualified
        bubbleWidth: root.bubbleWidth // qmllint disable unqualified
        interlocutor: root.interlocutor // qmllint disable unqualified
        attachmentsView: root.attachmentsView // qmllint disable unqualified
        onTextGrown: distance => root.stayAbove(distance) // qmllint disable unqualified
        onLeftUpwards: root.goToRow(index + 1) // qmllint disable unqualified
        onLeftDownwards: root.goToRow(index - 1) // qmllint disable unqualified
        onLeftBackwards: root.nextItemInFocusChain(false).forceActiveFocus(Qt.BacktabFocusReason) // qmllint disable unqualified
        ListView.onPooled: root.keepKeyboard(this) // qmllint disable unqualified
    }

    header: Item {
        height: 12
    }

    footer: Item {
        height: 48
    }

    Connections {
        target: root.cubit

        function onAboutToShow() {
            root.anchor = root.findAnchor();
        }
        function onShown() {
            root.keepInPlace(root.anchor);
            root.noteVisibleRowsSoon();
        }
        function onMessageFound(row) {
            root.positionViewAtIndex(row, ListView.Center);
        }
        function onTextWritten() {
            root.goToNewest();
        }
    }

    Connections {
        target: DateLabels

        function onTodayChanged() {
            root.cubit.showTimes();
        }
    }
}

import QtQuick

import Orvo.Chat
import Orvo.Ui

// The messages of a chat, the newest at the bottom. What is looked at stays in its place while
// messages come, go and grow around it.
ListView {
    id: root

    required property ChatMessagesCubit cubit
    required property var interlocutor
    required property url attachmentsView
    required property real bubbleWidth
    property bool isInFront: false // so that what is in sight is being read

    property var anchor: null // the text that stays in its place

    // How far the newest message is below the lower edge.
    readonly property real distanceToNewest: Math.max(0, originY + contentHeight - contentY - height)

    // Where the newest message ends. The list only guesses that while it doesn't show this message.
    readonly property real newestEnd: headerItem?.y ?? 0

    function isNewestEndVisible(): bool {
        return itemAtIndex(0) !== null && newestEnd <= contentY + height;
    }

    function goToNewest(): void {
        cubit.goToNewest();
        anchor = null;
        positionViewAtBeginning();
    }

    function stayAtNewest(): void {
        if (cubit.state.isAtNewest)
            positionViewAtBeginning();
    }

    // -1: there is none. After a long way the list can have gaps until its next layout.
    function rowAt(y: real): int {
        return indexAt(width / 2, contentY + Math.min(Math.max(y, 0), height - 1));
    }

    function lowestRow(): int {
        return isNewestEndVisible() ? 0 : rowAt(height);
    }

    // A message counts as seen when its end or a good part of it is in sight.
    function isSeen(row: int): bool {
        const message = itemAtIndex(row);
        const visibleEnd = contentY + height - message.y;
        const visibleHeight = visibleEnd - Math.max(0, contentY - message.y);
        return visibleEnd > message.height - 50 || visibleHeight >= 0.4 * message.height;
    }

    function anchorAt(message: ChatMessageView): var {
        return {
            key: message.item.key,
            y: message.y + message.textY - contentY,
            contentY: contentY
        };
    }

    // The message in the middle. None at the newest one: there, new messages come into sight.
    function findAnchor(): var {
        forceLayout();
        noteInSight();
        const message = itemAtIndex(rowAt(height / 2));
        return cubit.state.isAtNewest || message === null ? null : anchorAt(message);
    }

    function keepInPlace(): void {
        stayAtNewest();
        const row = anchor === null ? -1 : cubit.rowOf(anchor.key);
        if (row < 0)
            return;
        forceLayout();
        if (itemAtIndex(row) === null)
            positionViewAtIndex(row, ListView.Center);
        const distance = anchorAt(itemAtIndex(row)).y - anchor.y;
        if (Math.abs(distance) >= 1)
            contentY += distance;
        anchor.contentY = contentY;
    }

    // While somebody scrolls, or has done since the anchor was noted, nothing is held back.
    function keepUnlessScrolled(): void {
        if (!moving && contentY === anchor?.contentY)
            keepInPlace();
    }

    // More of a long text was asked for: the user reads on where it ended.
    function readOn(message: ChatMessageView): void {
        cubit.noteInSight(message.index, false);
        anchor = anchorAt(message);
    }

    function noteInSight(): void {
        const row = lowestRow();
        if (row >= 0)
            cubit.noteInSight(row, isNewestEndVisible());
    }

    function noteVisibleRows(): void {
        keepUnlessScrolled();
        anchor = findAnchor();
        const newest = lowestRow();
        if (newest < 0)
            return;
        const oldest = rowAt(0);
        cubit.setVisibleRows(newest, oldest < 0 ? count - 1 : oldest);
        if (isInFront)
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
            goToRow(lowestRow());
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
        stayAtNewest();
        noteVisibleRowsSoon();
    }
    // Cards and pictures come late. Qt lets the lowest row grow downwards at times.
    onNewestEndChanged: {
        if (itemAtIndex(0) !== null)
            stayAtNewest();
    }
    onContentHeightChanged: {
        keepUnlessScrolled();
        noteVisibleRowsSoon();
    }
    onIsInFrontChanged: noteVisibleRowsSoon()
    onActiveFocusChanged: Qt.callLater(passKeyboard)

    Accessible.role: Accessible.List
    Accessible.name: qsTr("Messages")

    Keys.onPressed: event => {
        const distances = {
            [Qt.Key_PageUp]: -height,
            [Qt.Key_PageDown]: height
        };
        if (event.key === Qt.Key_End)
            goToNewest();
        else if (event.key === Qt.Key_Home)
            positionViewAtEnd();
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
        onTextGrowing: root.readOn(this) // qmllint disable unqualified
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
            root.keepInPlace();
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

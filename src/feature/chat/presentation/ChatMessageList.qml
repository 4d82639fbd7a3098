import QtQuick

import Orvo.Chat
import Orvo.Ui

// The messages of a chat, the newest at the bottom. The visible text stays in place while messages
// around it are added, removed or resized.
ListView {
    id: root

    required property ChatMessagesCubit cubit
    required property interlocutor interlocutor
    required property url attachmentsView
    required property real bubbleWidth
    property bool isInFront: false // whether the user can read the visible messages

    property var anchor: null // the message whose text stays in place; null at the newest message

    // The distance from the lower edge of the view to the end of the newest message.
    readonly property real distanceToNewest: Math.max(0, originY + contentHeight - contentY - height)

    // The end of the newest message. ListView only estimates it while it doesn't show this message.
    readonly property real newestEnd: headerItem?.y ?? 0

    function isNewestEndVisible(): bool {
        return itemAtIndex(0) !== null && newestEnd <= contentY + height;
    }

    function goToNewest(): void {
        cubit.goToNewest();
        anchor = null;
        positionViewAtBeginning();
    }

    // The first call only estimates where the oldest message begins.
    function goToOldest(): void {
        positionViewAtEnd();
        positionViewAtEnd();
    }

    function stayAtNewest(): void {
        if (cubit.state.isAtNewest)
            positionViewAtBeginning();
    }

    // Returns -1 if there is no row: after a long scroll the list can have gaps until its next
    // layout.
    function rowAt(y: real): int {
        return indexAt(width / 2, contentY + Math.min(Math.max(y, 0), height - 1));
    }

    function lowestRow(): int {
        return isNewestEndVisible() ? 0 : rowAt(height);
    }

    // A message counts as seen when its end or a good part of it is visible.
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

    // The message in the middle of the view. Null at the newest message, where new ones are
    // scrolled into view.
    function findAnchor(): var {
        forceLayout();
        reportLowestVisibleRow();
        const message = itemAtIndex(rowAt(height / 2));
        return cubit.state.isAtNewest || message === null ? null : anchorAt(message);
    }

    function restoreAnchor(): void {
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

    // Does nothing while the user is scrolling, or if the user has scrolled since the anchor was
    // set.
    function restoreAnchorUnlessScrolled(): void {
        if (!moving && contentY === anchor?.contentY)
            restoreAnchor();
    }

    // Called before the user expands a long text. Its top stays in place, so that the user can read
    // on where the visible part ended.
    function anchorGrowingText(message: ChatMessageView): void {
        cubit.setLowestVisibleRow(message.index, false);
        anchor = anchorAt(message);
    }

    function reportLowestVisibleRow(): void {
        const row = lowestRow();
        if (row >= 0)
            cubit.setLowestVisibleRow(row, isNewestEndVisible());
        else if (count > 0 && distanceToNewest > height)
            cubit.setLowestVisibleRow(count - 1, false); // the next layout tells the right row
    }

    function updateVisibleRows(): void {
        restoreAnchorUnlessScrolled();
        anchor = findAnchor();
        const newest = lowestRow();
        if (newest < 0)
            return;
        const oldest = rowAt(0);
        cubit.setVisibleRows(newest, oldest < 0 ? count - 1 : oldest);
        if (isInFront)
            cubit.reportSeen(isSeen(newest) ? newest : newest + 1);
    }

    function updateVisibleRowsLater(): void {
        Qt.callLater(updateVisibleRows);
    }

    // Moves the focus from the list to the lowest visible message. Qt gives the focus to the item
    // that had it last, but that item may be out of view or deleted by its loader.
    function passFocus(): void {
        const holder = Window.activeFocusItem;
        const y = activeFocus ? holder.mapToItem(root, 0, 0).y : 0;
        if (activeFocus && (holder === root || holder instanceof Loader || y + holder.height <= 0 || y >= height))
            focusRow(lowestRow());
    }

    // Moves the focus from a message that is scrolled away to the list.
    function keepFocus(message: Item): void {
        for (let item = Window.activeFocusItem; item; item = item.parent) {
            if (item === message)
                forceActiveFocus();
        }
    }

    // Focuses a message, so that its text can be read, selected and copied with the keyboard.
    function focusRow(row: int): void {
        if (row < 0 || row >= count)
            return;
        positionViewAtIndex(row, ListView.Contain);
        itemAtIndex(row).takeFocus();
    }

    function scrollBy(distance: real): void {
        contentY = Math.max(originY, Math.min(originY + contentHeight - height, contentY + distance));
    }

    objectName: "chatMessages"
    model: cubit.messages
    verticalLayoutDirection: ListView.BottomToTop
    reuseItems: true
    cacheBuffer: 200
    leftMargin: AppTheme.isMobilePlatform ? 12 : 24
    boundsBehavior: Flickable.StopAtBounds
    clip: true
    activeFocusOnTab: true
    currentIndex: -1
    keyNavigationEnabled: false

    onContentYChanged: updateVisibleRowsLater()
    // A title that has two lines for a moment must not push the newest message out of view.
    onHeightChanged: {
        stayAtNewest();
        updateVisibleRowsLater();
    }
    // Link cards and pictures are loaded later, and ListView sometimes lets the lowest row grow
    // downwards, out of view.
    onNewestEndChanged: {
        if (itemAtIndex(0) !== null)
            stayAtNewest();
    }
    onContentHeightChanged: {
        restoreAnchorUnlessScrolled();
        updateVisibleRowsLater();
    }
    onIsInFrontChanged: updateVisibleRowsLater()
    onActiveFocusChanged: Qt.callLater(passFocus)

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
            goToOldest();
        else if (event.key in distances)
            scrollBy(distances[event.key]);
        else
            return;
        event.accepted = true;
    }

    AppScrollBar.vertical: AppScrollBar {}

    delegate: ChatMessageView {
        margin: root.leftMargin // qmllint disable unqualified
        width: root.width - 2 * margin // qmllint disable unqualified
        bubbleWidth: root.bubbleWidth // qmllint disable unqualified
        interlocutor: root.interlocutor // qmllint disable unqualified
        attachmentsView: root.attachmentsView // qmllint disable unqualified
        onTextGrowing: root.anchorGrowingText(this) // qmllint disable unqualified
        onFocusUpRequested: root.focusRow(index + 1) // qmllint disable unqualified
        onFocusDownRequested: root.focusRow(index - 1) // qmllint disable unqualified
        onFocusBackRequested: root.nextItemInFocusChain(false).forceActiveFocus(Qt.BacktabFocusReason) // qmllint disable unqualified
        ListView.onPooled: root.keepFocus(this) // qmllint disable unqualified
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
            root.restoreAnchor();
            root.updateVisibleRowsLater();
        }
        function onMessageFound(row) {
            root.positionViewAtIndex(row, ListView.Center);
            if (root.itemAtIndex(row).height > root.height)
                root.positionViewAtIndex(row, ListView.End); // shows the beginning of a long text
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

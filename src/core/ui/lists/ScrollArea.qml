import QtQuick

import Orvo.Ui

// Scrolls its content vertically: to each item that gets the focus, and by the arrow, page, Home
// and End keys that no item inside uses.
Flickable {
    id: root

    property Item content: null
    property real padding: 0
    property real barSpace: 0 // space for the scroll bar beside the content
    property Item lastRevealed: null // the item that ScrollIntoView has shown last
    property scrollbarStyle barStyle: AppTheme.isMobilePlatform ? AppTheme.smallScrollbar : AppTheme.scrollbar

    function scrollTo(y: real) {
        contentY = Math.max(0, Math.min(contentHeight - height, y));
    }

    function scrollIntoView(item: Item) {
        show(item, 0, item.height);
    }

    function show(item: Item, y: real, height: real) {
        if (root.height <= 0)
            return; // not laid out yet; a dialog opens at its top
        // Lays out items that have just appeared, which Qt would do only with the next frame: first
        // their widths, from the outside in, then the heights that follow from them.
        const around = [];
        for (let above = item.parent; above && above !== contentItem && !(above instanceof Flickable); above = above.parent)
            around.push(above);
        for (const above of [...around].reverse().concat(around))
            above.ensurePolished();
        const top = item.mapToItem(contentItem, 0, y).y;
        const bottom = top + height;
        if (top < contentY)
            scrollTo(top - 16);
        else if (bottom > contentY + root.height)
            scrollTo(Math.min(top, bottom + 16 - root.height));
    }

    function isField(item: Item): bool {
        return item instanceof TextInput || item instanceof TextEdit;
    }

    // Shows the whole field around an editor, with its label and frame. If the field is higher than
    // this area, shows its cursor.
    function showField(editor: Item) {
        let field = editor.parent;
        while (field !== contentItem && !(field instanceof FocusScope))
            field = field.parent;
        const cursor = editor.cursorRectangle;
        if (field !== contentItem && field.height <= height)
            scrollIntoView(field);
        else
            show(editor, cursor.y, cursor.height);
    }

    function keepInView() {
        const editor = Window.activeFocusItem;
        if (lastRevealed?.visible)
            scrollIntoView(lastRevealed);
        if (isField(editor) && focusMoves.isInside(editor))
            showField(editor);
    }

    implicitWidth: content ? content.implicitWidth + 2 * padding + barSpace : 0
    implicitHeight: contentHeight
    contentHeight: content ? content.height + 2 * padding : 0
    boundsBehavior: Flickable.StopAtBounds
    clip: true

    onContentChanged: {
        if (!content)
            return;
        content.parent = contentItem;
        content.x = Qt.binding(() => padding);
        content.y = Qt.binding(() => padding);
        content.width = Qt.binding(() => width - 2 * padding - barSpace);
    }

    // The on-screen keyboard reduces the height and could hide the focused field.
    onHeightChanged: settleTimer.running = AppTheme.isMobilePlatform
    onContentHeightChanged: settleTimer.running = AppTheme.isMobilePlatform
    onMovementStarted: lastRevealed = null

    Keys.onPressed: event => {
        const distances = {
            [Qt.Key_Up]: -40,
            [Qt.Key_Down]: 40,
            [Qt.Key_PageUp]: -height,
            [Qt.Key_PageDown]: height,
            [Qt.Key_Home]: -contentHeight,
            [Qt.Key_End]: contentHeight
        };
        const before = contentY;
        scrollTo(contentY + (distances[event.key] ?? 0));
        event.accepted = contentY !== before;
    }

    // Keeps the cursor visible in a text that is higher than the space above the on-screen
    // keyboard.
    Connections {
        target: {
            const item = root.Window.activeFocusItem;
            return AppTheme.isMobilePlatform && root.isField(item) && focusMoves.isInside(item) ? item : null;
        }

        function onCursorRectangleChanged() {
            settleTimer.start();
        }
    }

    Timer {
        id: settleTimer

        interval: 30
        onTriggered: root.keepInView()
    }

    FocusMoves {
        id: focusMoves

        function isInside(item: Item): bool {
            while (item && item !== root.contentItem)
                item = item.parent;
            return item !== null;
        }

        area: root
        isScrollable: root.contentHeight > root.height
        onMovedTo: item => {
            // A clicked item must stay under the pointer. On phones a field gets the focus only
            // after the finger is lifted, so it may move.
            if (AppTheme.isMobilePlatform && root.isField(item))
                root.showField(item);
            else if (item !== root && reason !== Qt.MouseFocusReason)
                root.scrollIntoView(item);
        }
    }

    FocusFrame {
        parent: root
        anchors.fill: parent
        z: 1
        visible: root.activeFocus && [Qt.TabFocusReason, Qt.BacktabFocusReason].includes(focusMoves.reason)
        distance: 0
    }

    AppScrollBar.vertical: AppScrollBar {
        style: root.barStyle
    }
}

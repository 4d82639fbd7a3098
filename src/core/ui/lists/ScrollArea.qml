import QtQuick

// Scrolls one view up and down. It follows the keyboard: what gets the focus comes into sight, and
// the keys that nothing inside uses scroll.
Flickable {
    id: root

    property Item content: null
    property real padding: 0

    // Where the keyboard is, as long as that is inside.
    readonly property Item focused: {
        const item = Window.activeFocusItem;
        for (let above = item; above; above = above.parent) {
            if (above === contentItem)
                return item;
        }
        return null;
    }

    implicitWidth: content ? content.implicitWidth + 2 * padding : 0
    implicitHeight: contentHeight
    contentHeight: content ? content.height + 2 * padding : 0
    boundsBehavior: Flickable.StopAtBounds
    clip: true

    onContentChanged: {
        content.parent = contentItem;
        content.x = Qt.binding(() => padding);
        content.y = Qt.binding(() => padding);
        content.width = Qt.binding(() => width - 2 * padding);
    }

    Keys.onPressed: event => {
        const distances = {
            [Qt.Key_Up]: -40,
            [Qt.Key_Down]: 40,
            [Qt.Key_PageUp]: -height,
            [Qt.Key_PageDown]: height,
            [Qt.Key_Home]: -contentHeight,
            [Qt.Key_End]: contentHeight
        };
        const target = Math.max(0, Math.min(contentHeight - height, contentY + (distances[event.key] ?? 0)));
        event.accepted = target !== contentY;
        contentY = target;
    }

    onFocusedChanged: {
        if (!focused)
            return;
        const top = focused.mapToItem(contentItem, 0, 0).y;
        const bottom = top + focused.height;
        if (top < contentY)
            contentY = Math.max(0, top - 16);
        else if (bottom > contentY + height)
            contentY = Math.min(contentHeight - height, bottom + 16 - height);
    }

    AppScrollBar.vertical: AppScrollBar {}
}

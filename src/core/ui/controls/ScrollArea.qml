import QtQuick

// Scrolls one view up and down. It follows the keyboard: what gets the focus comes into sight.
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

import QtQuick

import Orvo.Ui

// Scrolls the surrounding ScrollArea to `item` when the item appears, such as an error below a long
// form.
Timer {
    required property Item item
    required property bool isShown
    property bool withNext: false // also shows the item below it, such as a retry button
    property bool isBuilt: false

    interval: 50 // milliseconds until the item is laid out
    onTriggered: {
        let area = item.parent;
        while (area && !(area instanceof ScrollArea))
            area = area.parent;
        if (!area)
            return;
        (area as ScrollArea).lastRevealed = item;
        let next = null;
        for (let part = item; withNext && !next && part !== area.contentItem; part = part.parent)
            next = Array.from(part.parent.children).find(other => other.visible && other.height > 0 && other.y >= part.y + part.height);
        if (next)
            (area as ScrollArea).scrollIntoView(next);
        (area as ScrollArea).scrollIntoView(item);
    }
    onIsShownChanged: {
        if (isBuilt && isShown)
            restart();
    }
    Component.onCompleted: isBuilt = true
}

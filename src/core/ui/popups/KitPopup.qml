import QtQuick
import QtQuick.Templates as T

import Orvo.Ui

// A popup that leaves it to its content to tell screen readers what it is.
T.Popup {
    // Whether the item that it belongs to hasn't been scrolled away.
    readonly property bool isParentInView: {
        for (let view = parent; view; view = view.parent) {
            if (!(view instanceof Flickable))
                continue;
            const place = parent.mapToItem(view.contentItem, 0, 0);
            const x = place.x - view.contentX;
            const y = place.y - view.contentY;
            if (x + parent.width <= 0 || x >= view.width || y + parent.height <= 0 || y >= view.height)
                return false;
        }
        return true;
    }

    // Who goes on elsewhere has left a menu, also without a press beside it.
    onActiveFocusChanged: {
        if (!activeFocus && !modal && !PopupChain.contains(contentItem, contentItem.Window.activeFocusItem))
            close();
    }
    onAboutToShow: contentItem.parent.Accessible.ignored = true
}

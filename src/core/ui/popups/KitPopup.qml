import QtQuick
import QtQuick.Templates as T

import Orvo.Ui

// A popup whose content sets the accessible role and name.
T.Popup {
    // False if the item that the popup belongs to is scrolled out of view.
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

    // Closes a menu when the focus moves to an item outside it.
    onActiveFocusChanged: {
        if (!activeFocus && !modal && !PopupChain.contains(contentItem, contentItem.Window.activeFocusItem))
            close();
    }
    onAboutToShow: contentItem.parent.Accessible.ignored = true
}

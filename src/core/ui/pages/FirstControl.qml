pragma Singleton

import QtQuick

// Where a page or dialog begins for the keyboard.
QtObject {
    function isIn(view: Item, item: Item): bool {
        while (item && item !== view)
            item = item.parent;
        return item === view;
    }

    // What has it, but no place for it, passes it on to its first control.
    function takeFocus(view: Item): void {
        Qt.callLater(() => moveFocus(view));
    }

    function moveFocus(view: Item): void {
        const focused = view?.enabled ? view.Window.activeFocusItem : null;
        if (focused === null || (focused !== view && !(focused instanceof FocusScope || focused instanceof Loader)))
            return;
        const start = isIn(view, focused) ? focused : view;
        if (!isIn(focused, start))
            return;
        const first = start.nextItemInFocusChain();
        if (isIn(view, first))
            first.forceActiveFocus();
    }
}

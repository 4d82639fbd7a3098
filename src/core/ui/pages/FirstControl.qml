pragma Singleton

import QtQuick

// Moves the focus to the first control of a page or dialog.
QtObject {
    function isIn(view: Item, item: Item): bool {
        while (item && item !== view)
            item = item.parent;
        return item === view;
    }

    // Does nothing if a control has the focus already. Loaders don't count, nor do focus scopes
    // that Tab skips.
    function takeFocus(view: Item): void {
        Qt.callLater(() => moveFocus(view));
    }

    function moveFocus(view: Item): void {
        const focused = view?.enabled ? view.Window.activeFocusItem : null;
        const isControl = focused?.activeFocusOnTab || !(focused instanceof FocusScope || focused instanceof Loader);
        if (focused === null || (focused !== view && isControl))
            return;
        const start = isIn(view, focused) ? focused : view;
        if (!isIn(focused, start))
            return;
        const first = start.nextItemInFocusChain();
        if (isIn(view, first))
            first.forceActiveFocus();
    }
}

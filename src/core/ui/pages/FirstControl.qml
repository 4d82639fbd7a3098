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
    function takeKeyboard(view: Item): void {
        Qt.callLater(() => pass(view));
    }

    function pass(view: Item): void {
        const holder = view?.enabled ? view.Window.activeFocusItem : null;
        if (holder === null || (holder !== view && !(holder instanceof FocusScope || holder instanceof Loader)))
            return;
        const start = isIn(view, holder) ? holder : view;
        if (!isIn(holder, start))
            return;
        const first = start.nextItemInFocusChain();
        if (isIn(view, first))
            first.forceActiveFocus();
    }
}

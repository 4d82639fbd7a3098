pragma Singleton

import QtQuick

// Finds the first field of a form that has errors. focusFirst() also scrolls to it.
QtObject {
    function first(form: var): var {
        if (!form.visible)
            return null;
        if (form.hasErrors !== undefined)
            return form.hasErrors ? form : null;
        for (const child of Array.from(form.children)) {
            const found = first(child);
            if (found)
                return found;
        }
        return null;
    }

    function focusFirst(form: var) {
        Qt.callLater(() => {
            const field = first(form);
            field?.editor.forceActiveFocus(Qt.TabFocusReason);
            field?.scrollToError?.start();
        });
    }
}

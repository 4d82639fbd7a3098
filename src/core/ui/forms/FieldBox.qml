import QtQuick

import Orvo.Ui

// What a form's field is typed into. Its colours tell the field's state.
Rectangle {
    id: root

    required property Item editor // gets the keyboard from a click anywhere in the box
    required property bool isFocused
    required property bool hasErrors

    radius: 12
    border.width: 1
    border.color: {
        if (!enabled)
            return AppTheme.lightBackground;
        if (isFocused)
            return AppTheme.brandYellow;
        return hasErrors ? AppTheme.red : AppTheme.greyBackground;
    }
    color: {
        if (!enabled)
            return AppTheme.lightBackground;
        return isFocused || hasErrors ? AppTheme.white : AppTheme.greyBackground;
    }

    TapHandler {
        onTapped: root.editor.forceActiveFocus(Qt.MouseFocusReason)
    }

    HoverHandler {
        cursorShape: Qt.IBeamCursor
    }
}

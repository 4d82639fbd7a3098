import QtQuick

import Orvo.Ui

// The box around a form's text field. Its colours show the field's state.
Rectangle {
    id: root

    required property Item editor // gets the focus after a click anywhere in the box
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

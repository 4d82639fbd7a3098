pragma ComponentBehavior: Bound

import QtQuick

import Orvo.Ui

// The editor inside the text fields. `edited` reports the user's edits; a new `value` only moves
// the cursor if the text differs. Not a TextField: in Qt 6.4, a TextField loses its accessible
// description if a screen reader starts later.
TextInput {
    id: root

    property string value
    // Gets an edited text and returns the text to keep.
    property var inputFormatter: text => text
    property cursorStyle cursor: AppTheme.textField.cursor

    readonly property alias isInUse: extras.isInUse

    property bool isFormatting: false
    property string lastText

    signal edited(string text)

    function replaceText(text: string, cursor: int) {
        root.text = text;
        lastText = text;
        cursorPosition = Math.min(cursor, text.length);
    }

    // Removes line breaks at the end, which pasted texts often have and which would be invisible
    // here.
    function formattedText(text: string): string {
        return inputFormatter(text.replace(/[\r\n]+$/, "").replace(/[\r\n]+/g, " "));
    }

    // Replaces the last edit with the formatted text, so that one undo reverts both.
    function format(formatted: string, cursor: int) {
        isFormatting = true;
        undo();
        remove(0, length);
        insert(0, formatted);
        cursorPosition = cursor;
        isFormatting = false;
    }

    activeFocusOnTab: true
    selectByMouse: !AppTheme.isMobilePlatform // dragging with a finger scrolls
    activeFocusOnPress: !AppTheme.isMobilePlatform
    clip: true
    autoScroll: false // without the focus, the beginning of the text is visible
    Keys.forwardTo: [extras]
    color: AppTheme.textDark
    selectionColor: AppTheme.selectedText
    selectedTextColor: AppTheme.textDark
    Accessible.role: Accessible.EditableText
    Accessible.readOnly: readOnly

    onIsInUseChanged: {
        if (!isInUse)
            ensureVisible(0); // otherwise Qt 6.4 doesn't redraw the text
        autoScroll = isInUse;
    }

    onValueChanged: {
        if (value !== text)
            replaceText(value, cursorPosition === length ? value.length : cursorPosition);
    }

    onTextEdited: {
        if (isFormatting)
            return;
        const formatted = formattedText(text);
        if (formatted !== text)
            format(formatted, formattedText(text.slice(0, cursorPosition)).length);
        if (text === lastText)
            return;
        lastText = text;
        edited(text);
    }

    EditorExtras {
        id: extras
    }

    cursorDelegate: FieldCursor {
        editor: root
        look: root.cursor
    }
}

pragma ComponentBehavior: Bound

import QtQuick

import Orvo.Ui

// The editor inside the kit's fields. Edits go up, as signals; `value` comes down from the owner
// and leaves the cursor alone where the text is already the same. Not a TextField: in Qt 6.4 that
// forgets its accessible description when a screen reader starts after it was built.
TextInput {
    id: root

    property string value
    // Takes an edited text and returns what may stay of it.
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

    // Pasted texts often end with a line break, which nobody would see here.
    function formattedText(text: string): string {
        return inputFormatter(text.replace(/[\r\n]+$/, "").replace(/[\r\n]+/g, " "));
    }

    // Puts the formatted text in place of the last edit, so that both are undone in one step.
    function format(formatted: string, cursor: int) {
        isFormatting = true;
        undo();
        remove(0, length);
        insert(0, formatted);
        cursorPosition = cursor;
        isFormatting = false;
    }

    activeFocusOnTab: true
    selectByMouse: !AppTheme.isMobilePlatform // a finger scrolls
    activeFocusOnPress: !AppTheme.isMobilePlatform
    clip: true
    autoScroll: false // without the keyboard it shows how the text begins
    Keys.forwardTo: [extras]
    color: AppTheme.textDark
    selectionColor: AppTheme.selectedText
    selectedTextColor: AppTheme.textDark
    Accessible.role: Accessible.EditableText
    Accessible.readOnly: readOnly

    onIsInUseChanged: {
        if (!isInUse)
            ensureVisible(0); // Qt 6.4 doesn't draw it anew otherwise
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

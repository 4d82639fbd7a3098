import QtQuick

import Orvo.Ui

// The background of an emoji picker for a text field. Place the picker inside; it must call
// insertEmojiAtCursor().
Rectangle {
    id: root

    // A TextInput or TextEdit.
    required property var editor

    signal inserted

    // If text is selected, the emoji is inserted before it.
    function insertEmojiAtCursor(emoji: string) {
        const start = editor.selectionStart;
        editor.insert(start, emoji);
        editor.cursorPosition = start + emoji.length;
        inserted();
    }

    color: AppTheme.white
}

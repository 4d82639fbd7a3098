import QtQuick

import Orvo.Ui

// The panel of emojis for a text that is being typed. The picker goes into it and hands over what
// was chosen.
Rectangle {
    id: root

    // The TextInput or TextEdit with the text.
    required property var editor

    signal inserted

    // Before the selected text, if there is some.
    function insertEmojiAtCursor(emoji: string) {
        const start = editor.selectionStart;
        editor.insert(start, emoji);
        editor.cursorPosition = start + emoji.length;
        inserted();
    }

    color: AppTheme.white
}

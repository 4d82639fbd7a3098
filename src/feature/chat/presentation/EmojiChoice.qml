import QtQuick

import Orvo.Chat
import Orvo.Ui

// An emoticon picker that inserts into the text being typed.
EmojiPickerButton {
    id: root

    Accessible.role: Accessible.Pane
    Accessible.name: qsTr("Emoji")

    EmojiPicker {
        anchors.fill: parent
        focus: true
        onChosen: code => root.insertEmojiAtCursor(code)
    }
}

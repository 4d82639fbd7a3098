import QtQuick

import Orvo.Chat
import Orvo.Ui

// The emoticons for a text that is being typed.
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

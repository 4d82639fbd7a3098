import QtQuick
import QtQuick.Templates as T

import Orvo.Chat
import Orvo.Ui

// A popup that inserts an emoticon into the text being typed, and then closes.
KitPopup {
    id: root

    required property Item editor

    width: 400
    height: 300
    margins: 8
    focus: true
    closePolicy: T.Popup.CloseOnEscape | T.Popup.CloseOnPressOutside

    background: Item {
        BoxShadow {
            anchors.fill: parent
            radius: surface.radius
            shadow: AppTheme.smallShadow
        }
        Rectangle {
            id: surface

            anchors.fill: parent
            radius: 12
            color: AppTheme.white
        }
    }

    contentItem: EmojiChoice {
        radius: 12
        editor: root.editor
        onInserted: root.close()
    }
}

import QtQuick
import QtQuick.Templates as T

import Orvo.Chat
import Orvo.Ui

// The emoticons on a phone. The sheet can be pulled up, and closes with the first one.
DialogPopup {
    id: root

    required property Item editor
    property bool hasInserted: false
    property bool isTall: false

    parent: T.Overlay.overlay
    isSheet: true

    T.Overlay.modal: Item {}

    background: BoxShadow {
        radius: 24
        shadow: AppTheme.raisedShadowUp
    }

    contentItem: SheetBox {
        implicitHeight: (root.isTall ? 0.6 : 0.4) * root.room.height
        horizontalPadding: 8
        bottomPadding: 0
        closeAction: () => {
            if (root.isTall)
                root.isTall = false;
            else
                root.close();
        }
        onPulledUp: root.isTall = true

        EmojiChoice {
            focus: true
            editor: root.editor
            onInserted: {
                root.hasInserted = true;
                root.close();
            }
        }

        Behavior on implicitHeight {
            NumberAnimation {
                duration: 150
            }
        }
    }
}

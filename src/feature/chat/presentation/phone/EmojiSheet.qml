import QtQuick
import QtQuick.Templates as T

import Orvo.Chat
import Orvo.Ui

// The emoticon picker on phones. The sheet can be pulled up, and closes after one choice.
DialogPopup {
    id: root

    required property Item editor
    property bool hasInserted: false
    property bool isTall: false
    // A phone in landscape may have less than the minimum of 250.
    readonly property real lowHeight: Math.min(maxSize.height, Math.max(0.4 * availableSize.height, 250))
    readonly property real tallHeight: Math.max(lowHeight, 0.6 * availableSize.height)

    parent: T.Overlay.overlay
    isSheet: true

    T.Overlay.modal: Item {}

    background: BoxShadow {
        radius: 24
        shadow: AppTheme.raisedShadowUp
    }

    contentItem: SheetBox {
        implicitHeight: root.isTall ? root.tallHeight : root.lowHeight
        horizontalPadding: 8
        bottomPadding: 0
        closeAction: () => {
            if (root.isTall)
                root.isTall = false;
            else
                root.close();
        }
        onPulledUp: root.isTall = root.tallHeight > root.lowHeight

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

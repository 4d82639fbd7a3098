import QtQuick

import Orvo.Attachments
import Orvo.Ui

// Shows the title of a linked page, attached to the bubble of the text above. A click opens the
// page.
KitTapArea {
    id: root

    required property shownAttachment attachment
    required property interlocutor interlocutor
    required property bool isOwn
    required property bool isReachable
    property bool isShown: true // unlike `visible`, also true while the page is hidden
    required property real textHeight

    text: title.text
    action: () => MessageTexts.openLink(attachment.peek.link)
    visible: isShown
    focusPolicy: isReachable ? Qt.TabFocus : Qt.NoFocus
    implicitWidth: Math.ceil(title.implicitWidth) + 24
    implicitHeight: title.height + 17
    Accessible.role: Accessible.Link

    // Only the lower corners are round.
    background: Item {
        clip: true

        Rectangle {
            y: -radius
            width: parent.width
            height: parent.height + radius
            radius: 8
            color: AppTheme.sentBubbleColors.background
        }

        Rectangle {
            width: parent.width
            height: 1
            color: root.isOwn ? AppTheme.sentBubbleColors.divider : AppTheme.receivedBubbleColors.divider
        }
    }

    contentItem: Item {
        AppText {
            id: title

            x: 12
            y: 9
            width: parent.width - 24
            text: root.attachment.peek.title || root.attachment.peek.link
            style: AppTheme.sentBubbleTextStyles.bodyStyle
            maximumLineCount: 2
            wrapMode: Text.Wrap
            elide: Text.ElideRight
        }
    }

    FocusFrame {
        y: -root.textHeight
        width: parent.width
        height: parent.height + root.textHeight
        visible: root.visualFocus
        radius: 8
        distance: 0
    }

    AttachmentActionsHost {
        // On phones it covers only the card, because it would catch taps on links in the text.
        readonly property real heightAbove: AppTheme.isMobilePlatform ? 0 : root.textHeight

        y: -heightAbove
        width: parent.width
        height: parent.height + heightAbove
        attachment: root.attachment.peek
        interlocutor: root.interlocutor
        isOwn: root.isOwn
    }
}

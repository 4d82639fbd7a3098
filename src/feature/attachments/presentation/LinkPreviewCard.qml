import QtQuick

import Orvo.Attachments
import Orvo.Ui

// The title of the page behind a link, joined to the bubble of the text above it.
Item {
    id: root

    required property shownAttachment attachment
    required property var interlocutor
    required property bool isOwn
    required property real textHeight

    implicitWidth: Math.ceil(title.implicitWidth) + 24
    height: title.height + 17
    clip: true // only the lower corners are round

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

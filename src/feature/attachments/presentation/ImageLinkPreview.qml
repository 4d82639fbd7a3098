import QtQuick

import Orvo.Attachments
import Orvo.Ui

// Shows the picture and title of a linked page. A click opens the page.
KitTapArea {
    id: root

    required property shownAttachment attachment
    required property interlocutor interlocutor
    required property bool isReachable
    property bool isShown: true // unlike `visible`, also true while the page is hidden
    property bool isInside: false // inside the message's bubble

    readonly property size natural: attachment.pictureSize

    text: title.text
    action: () => MessageTexts.openLink(attachment.peek.link)
    visible: isShown
    focusPolicy: isReachable ? Qt.TabFocus : Qt.NoFocus
    Accessible.role: Accessible.Link

    background: Rectangle {
        visible: !root.isInside
        radius: 8
        color: AppTheme.sentBubbleColors.background
        border.color: AppTheme.sentBubbleColors.border
    }

    contentItem: Item {
        implicitHeight: title.y + title.height + 8

        NetworkPicture {
            id: picture

            width: parent.width
            // The height is limited, because a picture could be taller than the window.
            height: root.natural.width > 0 ? Math.min(width * root.natural.height / root.natural.width, 2 * width) : 0
            address: root.isShown ? root.attachment.peek.imageUrl : ""
            cornerRadius: root.isInside ? 0 : 8
            isRoundBelow: false
        }

        AppText {
            id: title

            x: 12
            y: picture.height + 8
            width: parent.width - 24
            text: root.attachment.peek.title || root.attachment.peek.link
            style: AppTheme.sentBubbleTextStyles.bodyStyle
            maximumLineCount: 6
            wrapMode: Text.Wrap
            elide: Text.ElideRight
        }
    }

    FocusFrame {
        anchors.fill: parent
        z: 1 // above the picture
        visible: root.visualFocus
        radius: 8
        distance: 0
    }

    AttachmentActionsHost {
        anchors.fill: parent
        attachment: root.attachment.peek
        interlocutor: root.interlocutor
        isOwn: true
    }
}

import QtQuick

import Orvo.Attachments
import Orvo.Ui

// A picture in a message. A click opens the large view.
KitTapArea {
    id: root

    required property shownAttachment attachment
    required property string heading // read by screen readers before the name
    required property interlocutor interlocutor
    required property bool isReachable
    property bool isShown: true // unlike `visible`, also true while the page is hidden

    text: attachment.peek.fileName
    action: () => AppNavigator.chatDialogRequested("imagePreview", interlocutor, AppTheme.isMobilePlatform ? {
        peek: attachment.peek,
        interlocutor
    } : {
        peek: attachment.peek
    })
    visible: isShown
    focusPolicy: isReachable ? Qt.TabFocus : Qt.NoFocus
    Accessible.name: heading + ": " + text

    background: Rectangle {
        radius: 8
        color: AppTheme.sentBubbleColors.background
        border.color: AppTheme.sentBubbleColors.border
    }

    contentItem: NetworkPicture {
        address: root.isShown ? root.attachment.peek.imageUrl : ""
        cornerRadius: 8
        opacity: status === NetworkPicture.Ready ? 1 : 0

        Behavior on opacity {
            NumberAnimation {
                duration: 150
            }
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

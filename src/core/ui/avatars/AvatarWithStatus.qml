import QtQuick

import Orvo.Ui

// A person's picture with a badge of their presence.
UserAvatar {
    id: root

    // A PresenceStatus.
    required property int status

    size: UserAvatarSize.large

    // On the picture's edge, so that the letter in its middle stays free.
    Rectangle {
        anchors.right: parent.right
        anchors.bottom: parent.bottom
        anchors.margins: -8
        width: 34
        height: 34
        radius: 17
        color: AppTheme.white

        PresenceStatusIcon {
            anchors.centerIn: parent
            status: root.status
        }
    }
}

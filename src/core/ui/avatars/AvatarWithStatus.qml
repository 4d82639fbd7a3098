import QtQuick

import Orvo.Ui

// A person's picture with a badge of their presence.
UserAvatar {
    id: root

    // A PresenceStatus.
    required property int status

    size: UserAvatarSize.large

    Rectangle {
        anchors.right: parent.right
        anchors.bottom: parent.bottom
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

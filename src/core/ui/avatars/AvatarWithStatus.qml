import QtQuick

import Orvo.Ui

// A user's avatar with a presence badge.
UserAvatar {
    id: root

    // A PresenceStatus.
    required property int status

    size: UserAvatarSize.large

    // The badge extends over the avatar's edge, so that it doesn't cover the initial.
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

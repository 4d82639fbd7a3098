pragma ComponentBehavior: Bound

import QtQuick

import Orvo.Ui

// The avatars of a group conversation's first three members, and the number of further members.
Item {
    id: root

    // The members' user ids.
    required property var members
    property real size: UserAvatarSize.big

    readonly property int shownCount: Math.min(members.length, 3)
    readonly property int hiddenCount: members.length - shownCount
    readonly property real step: size - 38

    implicitWidth: shownCount > 0 ? size + (shownCount - 1) * step : 0
    implicitHeight: {
        if (shownCount === 0)
            return 0;
        return hiddenCount > 0 ? size + 14 : size;
    }

    Repeater {
        // With two members, the first one is on the right and overlaps the other.
        model: root.members.length === 2 ? [root.members[1], root.members[0]] : root.members.slice(0, 3)

        Rectangle {
            id: disc

            required property int index
            required property string modelData

            readonly property real ring: root.shownCount > 1 ? 2.4 : 0

            x: index * root.step
            width: root.size
            height: root.size
            radius: root.size / 2
            color: ring > 0 ? AppTheme.white : "transparent"

            UserAvatar {
                anchors.fill: parent
                anchors.margins: disc.ring
                size: root.size
                interlocutorId: disc.modelData
            }
        }
    }

    Rectangle {
        anchors.horizontalCenter: parent.horizontalCenter
        anchors.bottom: parent.bottom
        visible: root.hiddenCount > 0
        width: 40
        height: 24
        radius: 16
        color: AppTheme.greyBackground

        AppText {
            anchors.centerIn: parent
            text: "+" + root.hiddenCount
            style: AppTextStyles.regular14
            color: AvatarColors.memberCount
        }
    }
}

pragma ComponentBehavior: Bound

import QtQuick

import Orvo.Ui

// The users who have read a message: up to four overlapping avatars, and the number of further
// readers.
Row {
    id: root

    required property list<string> readers

    readonly property int shownCount: Math.min(readers.length, 4)

    spacing: 4
    Accessible.role: Accessible.Grouping
    Accessible.name: qsTr("Seen")

    Item {
        width: root.shownCount * UserAvatarSize.small - 6 * (root.shownCount - 1)
        height: UserAvatarSize.small

        Repeater {
            model: root.shownCount

            Rectangle {
                required property int index

                x: 14 * index
                width: UserAvatarSize.small
                height: width
                radius: width / 2
                color: AppTheme.white

                UserAvatar {
                    size: UserAvatarSize.small
                    interlocutorId: root.readers[parent.index] ?? ""
                }
            }
        }
    }

    Rectangle {
        visible: root.readers.length > 4
        width: count.implicitWidth + 8
        height: UserAvatarSize.small
        radius: 12
        color: AppTheme.greyBackground

        AppText {
            id: count

            anchors.centerIn: parent
            text: "+" + Math.min(root.readers.length - 4, 99)
            style: AppTheme.messageMeta.plainStyle.withColor(AppTheme.chipText)
        }
    }
}

import QtQuick
import QtQuick.Layouts

import Orvo.Contacts
import Orvo.Ui

// One invitation with its two answers. A click beside them opens the sender's profile.
KitTapArea {
    id: root

    required property contactInvitation item

    readonly property InvitationItemCubit cubit: InvitationItemCubit {
        Component.onCompleted: start(root.item)
    }

    text: avatar.displayName
    horizontalPadding: 12
    verticalPadding: 24
    action: () => AppNavigator.goRequested("/conversations/user-profile/" + item.sender.id + "/1", undefined)

    background: Rectangle {
        radius: 12
        color: root.hovered ? AppTheme.greyBackground : "transparent"

        FocusFrame {
            anchors.fill: parent
            visible: root.visualFocus
            radius: 12
            distance: 0
        }
    }

    contentItem: ColumnLayout {
        spacing: 16

        RowLayout {
            spacing: 16

            UserAvatar {
                id: avatar

                interlocutorId: root.item.sender.id
                size: UserAvatarSize.big
            }

            AppText {
                style: AppTextStyles.semiBold16
                text: avatar.displayName
                elide: Text.ElideRight
                maximumLineCount: 1
                Layout.fillWidth: true
            }

            UserStatusIcon {
                interlocutorId: root.item.sender.id
            }

            InvitationAnswers {
                cubit: root.cubit
                small: true
                spacing: 16
                Layout.preferredWidth: 264
            }
        }

        InlineFailure {
            failure: root.cubit.state.error
            Layout.fillWidth: true
        }
    }
}

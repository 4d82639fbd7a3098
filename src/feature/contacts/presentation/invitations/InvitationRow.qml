import QtQuick
import QtQuick.Layouts

import Orvo.Contacts
import Orvo.Ui

// An invitation with its two buttons, which are below the name on a phone. A click elsewhere opens
// the sender's profile.
KitTapArea {
    id: root

    required property contactInvitation item

    readonly property InvitationItemCubit cubit: InvitationItemCubit {
        Component.onCompleted: start(root.item)
    }

    text: avatar.displayName
    horizontalPadding: 12
    verticalPadding: 24
    action: () => {
        if (AppTheme.isMobilePlatform)
            AppNavigator.pushWithValuesRequested("userProfile", {
                id: item.sender.id,
                type: 1
            }, undefined);
        else
            AppNavigator.goRequested("/conversations/user-profile/" + item.sender.id + "/1", undefined);
    }

    background: Rectangle {
        radius: 12
        color: root.isTouched ? AppTheme.greyBackground : "transparent"
        border.width: AppTheme.isMobilePlatform ? 1 : 0
        border.color: AppTheme.greyBorder

        FocusFrame {
            anchors.fill: parent
            visible: root.visualFocus
            radius: 12
            distance: 0
        }
    }

    contentItem: ColumnLayout {
        spacing: 16

        GridLayout {
            columns: AppTheme.isMobilePlatform ? 3 : 4
            columnSpacing: 16
            rowSpacing: 12

            UserAvatar {
                id: avatar

                interlocutorId: root.item.sender.id
                size: AppTheme.isMobilePlatform ? UserAvatarSize.medium : UserAvatarSize.big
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
                Layout.fillWidth: AppTheme.isMobilePlatform
                Layout.minimumWidth: Layout.preferredWidth
                Layout.preferredWidth: 264
                Layout.columnSpan: AppTheme.isMobilePlatform ? 3 : 1
            }
        }

        InlineFailure {
            failure: root.cubit.state.error
            Layout.fillWidth: true
        }
    }
}

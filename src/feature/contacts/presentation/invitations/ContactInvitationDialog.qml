import QtQuick
import QtQuick.Layouts

import Orvo.Contacts
import Orvo.Ui

// Shows an invitation that has just arrived. Closes when the user answers it on any device.
TitledDialog {
    id: root

    required property contactInvitation invitation

    readonly property InvitationItemCubit cubit: InvitationItemCubit {
        onAnswered: AppNavigator.closeRequested(root)
    }

    implicitWidth: 672
    topPadding: AppTheme.isMobilePlatform ? 24 : 40
    bottomPadding: topPadding
    spacing: AppTheme.isMobilePlatform ? 16 : 32
    title: qsTr("New invitation")
    subject: avatar.displayName
    isAnnounced: true
    Component.onCompleted: cubit.start(invitation)

    GridLayout {
        columns: AppTheme.isMobilePlatform ? 1 : 2
        columnSpacing: 32
        rowSpacing: 16

        UserAvatar {
            id: avatar

            interlocutorId: root.invitation.sender.id
            size: AppTheme.isMobilePlatform ? UserAvatarSize.huge : UserAvatarSize.maxi
        }

        ColumnLayout {
            spacing: 4

            AppText {
                style: AppTheme.invitationItems.nameStyle
                text: avatar.displayName
                maximumLineCount: 2
                wrapMode: Text.Wrap
                elide: Text.ElideRight
                Layout.fillWidth: true
            }

            AppText {
                style: AppTheme.invitationItems.bodyStyle
                text: qsTr("invites you to contact")
                wrapMode: Text.Wrap
                Layout.fillWidth: true
            }
        }
    }

    FadingDivider {
        Layout.fillWidth: true
    }

    InvitationAnswers {
        cubit: root.cubit
        spacing: AppTheme.isMobilePlatform ? 16 : 24
    }

    InlineFailure {
        failure: root.cubit.state.error
        Layout.fillWidth: true
    }

    AnimatedLinkText {
        text: qsTr("See profile")
        action: () => {
            if (!AppTheme.isMobilePlatform)
                return AppNavigator.goRequested("/conversations/user-profile/" + root.invitation.sender.id + "/1", undefined);
            AppNavigator.closeRequested(root);
            AppNavigator.pushWithValuesRequested("userProfile", {
                id: root.invitation.sender.id,
                type: 1
            }, undefined);
        }
        Layout.alignment: Qt.AlignHCenter
    }
}

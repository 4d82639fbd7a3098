import QtQuick
import QtQuick.Layouts

import Orvo.Contacts
import Orvo.Ui

// Another person's full profile, on a phone.
ScrolledPage {
    id: root

    required property interlocutor interlocutor

    property UserProfileCubit cubit: UserProfileCubit {}
    property ContactRelationCubit relation: ContactRelationCubit {
        onApprovalFailed: root.hasApprovalFailed = true
    }
    property UserStatusCubit presence: UserStatusCubit {}
    property bool hasApprovalFailed: false
    readonly property bool hasFailed: cubit.state.hasFailed

    function start() {
        hasApprovalFailed = false;
        cubit.start(interlocutor);
    }

    title: ""
    Component.onCompleted: {
        start();
        relation.setInterlocutor(interlocutor);
        presence.watchInterlocutorStatus(interlocutor.id, false);
    }

    actions: ContactCardOptions {
        visible: !root.hasFailed && entries.length > 0
        profile: root.cubit.state
        relation: root.relation.state
    }

    ErrorView {
        visible: root.hasFailed
        refresh: () => root.start()
        Layout.fillWidth: true
        Layout.margins: 24
    }

    ColumnLayout {
        visible: !root.hasFailed
        spacing: 16

        ProfileHead {
            name: root.cubit.state.displayName
            description: root.presence.state.description

            AvatarWithStatus {
                interlocutorId: root.interlocutor.id
                status: root.presence.state.status
            }
        }

        MicroButton {
            visible: root.cubit.state.isWalletActive
            text: qsTr("QVwallet")
            colors: AppTheme.microButtons.violet
            action: () => AppNavigator.pushRequested("qvWallet", {
                userId: root.interlocutor.id
            })
            Layout.alignment: Qt.AlignHCenter
        }

        MicroButton {
            visible: root.relation.state.hasInvitation
            text: qsTr("Approve invitation")
            loading: root.relation.state.isApproving
            action: () => {
                root.hasApprovalFailed = false;
                root.relation.approveInvitation();
            }
            Layout.alignment: Qt.AlignHCenter
        }

        InlineErrorMessage {
            visible: root.hasApprovalFailed
            text: qsTr("Failed to approve invitation")
            Layout.fillWidth: true
        }

        FadingDivider {
            Layout.fillWidth: true
            Layout.topMargin: 8
            Layout.bottomMargin: 16
        }

        ContactCard {
            cubit: root.cubit
        }
    }
}

import QtQuick

import Orvo.Contacts
import Orvo.Ui

// Approves a person's invitation, or adds a person who isn't on the contact list.
Item {
    id: root

    required property ContactRelationCubit cubit
    property int duration: 150 // of the fade, in milliseconds

    implicitWidth: {
        if (cubit.state.hasInvitation)
            return approval.implicitWidth;
        return cubit.state.canBefriend ? addition.implicitWidth : 0;
    }
    implicitHeight: 32

    Connections {
        target: root.cubit

        function onApprovalFailed() {
            const cubit = root.cubit;
            AppNavigator.pushRequested("acceptInviteErrorDialog", {
                retry: () => cubit?.approveInvitation()
            });
        }
    }

    FadeSwitch {
        anchors.fill: parent
        isShown: root.cubit.state.hasInvitation
        duration: root.duration

        MicroButton {
            id: approval

            anchors.right: parent.right
            anchors.verticalCenter: parent.verticalCenter
            text: qsTr("Approve invitation")
            loading: root.cubit.state.isApproving
            action: () => root.cubit.approveInvitation()
        }
    }

    FadeSwitch {
        anchors.fill: parent
        isShown: root.cubit.state.canBefriend && !root.cubit.state.hasInvitation
        duration: root.duration

        MicroButton {
            id: addition

            anchors.right: parent.right
            anchors.verticalCenter: parent.verticalCenter
            text: qsTr("Add to contacts")
            icon: IconAssets.add_small
            iconSize: 16
            colors: AppTheme.microButtons.green
            loading: root.cubit.state.isAdding
            action: () => root.cubit.addUserToContacts()
        }
    }
}

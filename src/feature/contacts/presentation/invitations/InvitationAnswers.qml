import QtQuick
import QtQuick.Layouts

import Orvo.Contacts
import Orvo.Ui

// The buttons that delete and approve an invitation.
RowLayout {
    id: root

    required property InvitationItemCubit cubit
    property bool small: false

    SecondaryButton {
        small: root.small
        text: qsTr("Delete")
        loading: root.cubit.state.isDeleting
        action: root.cubit.state.isApproving ? null : () => root.cubit.reject()
        Layout.fillWidth: true
        Layout.preferredWidth: 1
    }

    PrimaryButton {
        small: root.small
        text: qsTr("Approve")
        loading: root.cubit.state.isApproving
        action: root.cubit.state.isDeleting ? null : () => root.cubit.approve()
        Layout.fillWidth: true
        Layout.preferredWidth: 1
    }
}

import QtQuick
import QtQuick.Layouts

import Orvo.Organization
import Orvo.Ui

// Invites people who already have an account, one at a time.
ColumnLayout {
    id: root

    required property InviteUserCubit cubit
    required property var groupId
    readonly property inviteUserState invitation: cubit.state

    spacing: 24
    Component.onCompleted: number.forceActiveFocus(Qt.OtherFocusReason)

    LabeledTextField {
        id: number

        label: qsTr("QV Number")
        text: root.invitation.qvNumber.value
        errors: root.invitation.qvNumber.errors
        readOnly: root.invitation.isBusy
        inputFormatter: text => text.replace(/[^0-9]/g, "")
        inputMethodHints: Qt.ImhDigitsOnly
        onEdited: text => root.cubit.setQvNumber(text)
        onSubmitted: root.cubit.submit(root.groupId)
        Layout.fillWidth: true
        Layout.maximumWidth: 400
    }

    ProcessStatusButton {
        status: {
            if (root.invitation.failure.isShown)
                return DialogActionStatus.Error;
            return root.invitation.invited === "" ? DialogActionStatus.None : DialogActionStatus.Successful;
        }
        successText: qsTr("User with QV number: %1 has been invited to the organization").arg(root.invitation.invited)
        errorText: ErrorMessages.errorMessageFor(root.invitation.failure)
        Layout.fillWidth: true
    }

    RowLayout {
        spacing: 32

        AppText {
            style: AppTextStyles.regular14
            text: qsTr("Account activation instructions will be sent to the user at the provided QV number")
            wrapMode: Text.Wrap
            Layout.fillWidth: true
        }

        PrimaryButton {
            text: qsTr("Invite")
            loading: root.invitation.isBusy
            action: root.invitation.qvNumber.value === "" ? null : () => root.cubit.submit(root.groupId)
            Layout.preferredWidth: 240
        }
    }
}

pragma ComponentBehavior: Bound

import QtQuick
import QtQuick.Layouts

import Orvo.Organization
import Orvo.Ui

// Adds a person to a group of the company: creates an account, or invites a user who has one.
ScrolledDialog {
    id: root

    required property var groupId

    property AddUserDialogCubit cubit: AddUserDialogCubit {
        onAdded: AppNavigator.closeRequested(root)
        onGone: AppNavigator.closeRequested(root)
    }
    property InviteUserCubit invitation: InviteUserCubit {}
    property bool isInvited: false
    readonly property bool isBusy: cubit.state.isBusy || invitation.state.isBusy

    title: qsTr("Add user")
    Component.onCompleted: cubit.init(groupId)

    UnsavedChanges {
        present: root.cubit.state.hasChanges || root.invitation.state.qvNumber.value !== ""
    }

    LoadingView {
        progress: root.cubit.state.progress
        retry: () => root.cubit.retry()
        Layout.fillWidth: true
        Layout.margins: 48
    }

    ColumnLayout {
        visible: root.cubit.state.progress.isLoaded
        spacing: 24

        AppText {
            id: accountType

            style: AppTextStyles.regular16
            text: qsTr("Account type:")
        }

        Row {
            spacing: 40

            RadioRow {
                question: accountType.text
                label: qsTr("New user")
                value: false
                groupValue: root.isInvited
                action: root.isBusy ? null : () => root.isInvited = false
            }

            RadioRow {
                question: accountType.text
                label: qsTr("Existing QV number")
                value: true
                groupValue: root.isInvited
                action: root.isBusy ? null : () => root.isInvited = true
            }
        }

        FadingDivider {
            Layout.fillWidth: true
        }

        AppText {
            style: AppTheme.dialogTexts.bodyStyle
            text: qsTr("In group: ") + root.cubit.state.groupPath
            maximumLineCount: 3
            elide: Text.ElideRight
            wrapMode: Text.Wrap
            Layout.fillWidth: true
        }
    }

    LazyView {
        active: root.cubit.state.progress.isLoaded
        visible: active && !root.isInvited
        focus: true
        Layout.fillWidth: true
        view: NewUserForm {
            cubit: root.cubit
        }
    }

    LazyView {
        active: root.isInvited || item !== null
        visible: root.isInvited
        Layout.fillWidth: true
        view: InvitedUserForm {
            cubit: root.invitation
            groupId: root.groupId
        }
    }
}

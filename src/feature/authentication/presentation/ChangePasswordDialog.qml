import QtQuick
import QtQuick.Layouts

import Orvo.Authentication
import Orvo.Ui

// The signed-in user types the old password once and the new one twice.
ContentBox {
    id: root

    property ChangePasswordCubit cubit: ChangePasswordCubit {}
    readonly property changePasswordFormState state: cubit.state
    readonly property bool isDone: state.status === DialogActionStatus.Successful
    readonly property bool isBusy: state.status === DialogActionStatus.Processing

    implicitWidth: Math.min(906, Window.width - 64)
    implicitHeight: Math.min(area.contentHeight, Math.round(Window.height * 0.8))

    Accessible.role: Accessible.Dialog
    Accessible.name: qsTr("Change password")

    onIsDoneChanged: cancel.forceActiveFocus()

    background: Rectangle {
        radius: 24
        color: AppTheme.white
    }

    ScrollArea {
        id: area

        padding: 32

        content: ColumnLayout {
            spacing: 24

            RowLayout {
                AppText {
                    Layout.fillWidth: true
                    style: AppTextStyles.bold26
                    text: qsTr("Change password")
                    wrapMode: Text.Wrap
                }

                TapTargetIconButton {
                    icon: IconAssets.close_big
                    text: qsTr("Close")
                    action: () => AppNavigator.closeRequested(root)
                }
            }

            AppText {
                Layout.fillWidth: true
                style: AppTextStyles.regular16
                text: qsTr("To change the password, enter the current password, then type a new one.")
                wrapMode: Text.Wrap
            }

            PasswordField {
                Layout.fillWidth: true
                focus: true
                label: qsTr("Current password")
                text: root.state.currentPassword.value
                errors: root.state.currentPassword.errors
                readOnly: root.isBusy || root.isDone
                onEdited: text => root.cubit.changeCurrentPassword(text)
                onSubmitted: root.cubit.submitPasswordChange()
            }

            ColumnLayout {
                spacing: 8

                AppText {
                    Layout.fillWidth: true
                    style: AppTextStyles.bold16
                    text: qsTr("Create a new password for your account")
                    wrapMode: Text.Wrap
                }

                AppText {
                    Layout.fillWidth: true
                    style: AppTextStyles.regular14
                    text: qsTr("It should consist of 8 characters, including numbers, letters, and a special character.")
                    wrapMode: Text.Wrap
                }
            }

            RowLayout {
                spacing: 16

                PasswordField {
                    Layout.fillWidth: true
                    Layout.preferredWidth: 1
                    Layout.alignment: Qt.AlignTop
                    label: qsTr("New password")
                    text: root.state.newPassword.value
                    errors: root.state.newPassword.errors
                    readOnly: root.isBusy || root.isDone
                    onEdited: text => root.cubit.changeNewPassword(text)
                    onSubmitted: root.cubit.submitPasswordChange()
                }

                PasswordField {
                    Layout.fillWidth: true
                    Layout.preferredWidth: 1
                    Layout.alignment: Qt.AlignTop
                    label: qsTr("Repeat password")
                    text: root.state.repeatPassword.value
                    errors: root.state.repeatPassword.errors
                    readOnly: root.isBusy || root.isDone
                    onEdited: text => root.cubit.changeRepeatPassword(text)
                    onSubmitted: root.cubit.submitPasswordChange()
                }
            }

            ProcessStatusButton {
                Layout.fillWidth: true
                status: root.state.status
                successText: qsTr("Password has been changed")
                errorText: ErrorMessages.errorMessageFor(root.state.error)
            }

            RowLayout {
                spacing: 16

                SecondaryButton {
                    id: cancel

                    Layout.fillWidth: true
                    Layout.preferredWidth: 1
                    text: qsTr("Cancel")
                    action: () => AppNavigator.closeRequested(root)
                }

                PrimaryButton {
                    Layout.fillWidth: true
                    Layout.preferredWidth: 1
                    text: qsTr("Change password")
                    loading: root.isBusy
                    action: root.isDone ? null : () => root.cubit.submitPasswordChange()
                }
            }
        }
    }
}

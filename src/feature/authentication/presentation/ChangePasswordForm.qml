import QtQuick
import QtQuick.Layouts

import Orvo.Authentication
import Orvo.Ui

// The fields for the current password and, twice, for the new one.
ColumnLayout {
    id: root

    required property ChangePasswordCubit cubit
    readonly property alias firstField: currentPassword
    readonly property changePasswordFormState state: cubit.state
    readonly property bool isReadOnly: state.status === DialogActionStatus.Processing || state.status === DialogActionStatus.Successful

    spacing: 24

    Connections {
        target: root.cubit

        function onRefused() {
            WrongFields.focusFirst(root);
        }
    }

    UnsavedChanges {
        present: !root.isReadOnly && root.state.currentPassword.value + root.state.newPassword.value + root.state.repeatPassword.value !== ""
    }

    AppText {
        Layout.fillWidth: true
        style: AppTextStyles.regular16
        text: qsTr("To change the password, enter the current password, then type a new one.")
        wrapMode: Text.Wrap
    }

    PasswordField {
        id: currentPassword

        Layout.fillWidth: true
        focus: true
        label: qsTr("Current password")
        text: root.state.currentPassword.value
        errors: root.state.currentPassword.errors
        readOnly: root.isReadOnly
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

    TileGrid {
        columns: 2
        minTileWidth: 260
        spacing: 16
        runSpacing: 24
        Layout.fillWidth: true

        PasswordField {
            label: qsTr("New password")
            text: root.state.newPassword.value
            errors: root.state.newPassword.errors
            readOnly: root.isReadOnly
            onEdited: text => root.cubit.changeNewPassword(text)
            onSubmitted: root.cubit.submitPasswordChange()
        }

        PasswordField {
            label: qsTr("Repeat password")
            text: root.state.repeatPassword.value
            errors: root.state.repeatPassword.errors
            readOnly: root.isReadOnly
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
}

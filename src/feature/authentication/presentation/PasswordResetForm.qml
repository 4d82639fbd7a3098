pragma ComponentBehavior: Bound

import QtQuick
import QtQuick.Layouts

import Orvo.Authentication
import Orvo.Ui

// Asks for the e-mail address of the account that needs a temporary password, and confirms that the
// password was sent. The page that contains the form also shows `submitButton`.
ColumnLayout {
    id: root

    required property PasswordResetCubit cubit
    readonly property passwordResetState state: cubit.state
    readonly property Component submitButton: Component {
        PrimaryButton {
            text: qsTr("Send Temporary Password")
            loading: root.state.isLoading
            action: root.state.canSendPasswordReset ? () => root.cubit.submitPasswordReset() : null
        }
    }

    spacing: 16

    AppText {
        Layout.fillWidth: true
        style: AppTextStyles.bold26
        text: root.state.isSent ? qsTr("Sent!") : qsTr("Forgot your password?")
        wrapMode: Text.Wrap
        Accessible.role: Accessible.Heading
    }

    AppText {
        Layout.fillWidth: true
        style: AppTextStyles.regular16
        text: root.state.isSent ? qsTr("If you are a registered Orvo user, a temporary login password has been sent via SMS to your phone number.") : qsTr("Provide your email and we will send a temporary password to the linked phone number.")
        wrapMode: Text.Wrap
    }

    LabeledTextField {
        Layout.fillWidth: true
        Layout.topMargin: 8
        visible: !root.state.isSent
        focus: true
        label: qsTr("Email")
        text: root.state.email.value
        errors: root.state.email.errors
        readOnly: root.state.isLoading
        inputMethodHints: Qt.ImhEmailCharactersOnly | Qt.ImhNoPredictiveText | Qt.ImhNoAutoUppercase
        onEdited: text => root.cubit.changeResetEmail(text)
        onSubmitted: root.cubit.submitPasswordReset()
    }

    InlineFailure {
        withIcon: false
        Layout.fillWidth: true
        failure: root.state.error
    }
}

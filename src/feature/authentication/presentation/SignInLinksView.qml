import QtQuick
import QtQuick.Layouts

import Orvo.Authentication
import Orvo.Ui

// Below the card: a link on the left, and the main button with the checkboxes on the right. On
// phones the button is above the link.
Item {
    id: root

    required property SignInCubit cubit
    readonly property signInFormState state: cubit.state
    readonly property bool isForm: !state.isVerifyingDevice && !state.isMigratingAccount
    readonly property bool isStacked: AppTheme.isMobilePlatform
    readonly property real partWidth: isStacked ? width : (width - 16) / 2

    implicitHeight: isStacked ? linkText.y + linkText.height : actions.implicitHeight

    TaggedText {
        id: linkText

        y: root.isStacked ? actions.height + 16 : Math.max(0, (button.height - height) / 2)
        width: Math.min(implicitWidth, root.partWidth)
        style: AppTextStyles.regular14
        text: {
            if (root.state.isMigratingAccount)
                return qsTr("Information completed or awaiting new invitation? <underline>Refresh!</underline>");
            if (!root.state.isVerifyingDevice)
                return qsTr("Forgot your password? <underline>Reset it</underline>");
            return root.state.verification.isBySms ? qsTr("Didn't receive the SMS? <underline>Resend</underline>") : qsTr("Didn't receive the email? <underline>Resend</underline>");
        }
        underlineAction: {
            if (root.state.isMigratingAccount)
                return root.state.migration.canRefreshInvitations && !root.state.isLoading ? () => root.cubit.loadMigrationInvitations() : null;
            if (root.state.isVerifyingDevice)
                return root.state.verification.canResendCode ? () => root.cubit.resendVerificationCode() : null;
            return () => AppNavigator.pushRequested("forgotPassword", undefined);
        }
    }

    ColumnLayout {
        id: actions

        anchors.right: parent.right
        width: root.partWidth
        spacing: 12

        PrimaryButton {
            id: button

            Layout.fillWidth: true
            text: {
                if (root.state.isMigratingAccount)
                    return qsTr("Transfer account");
                return root.state.isVerifyingDevice ? qsTr("Next") : qsTr("Sign in");
            }
            loading: root.state.isLoading
            action: root.state.canSubmit ? () => root.cubit.submitSignInStep() : null
        }

        LabeledCheckboxRow {
            visible: root.isForm && !root.isStacked
            text: qsTr("Remember me")
            value: root.state.rememberMe
            action: root.state.isLoading ? null : () => root.cubit.toggleRememberMe()
        }

        LabeledCheckboxRow {
            visible: root.isForm && !root.isStacked
            text: qsTr("Sign in automatically")
            value: root.state.autoSignIn
            action: root.state.isLoading ? null : () => root.cubit.toggleAutoSignIn()
        }
    }
}

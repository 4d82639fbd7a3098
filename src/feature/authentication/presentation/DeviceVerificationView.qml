import QtQuick
import QtQuick.Layouts

import Orvo.Authentication
import Orvo.Ui

ColumnLayout {
    id: root

    required property SignInCubit cubit
    readonly property signInFormState state: cubit.state
    readonly property deviceVerificationStep step: state.verification
    readonly property bool isNewCodeComing: !step.canResendCode

    onIsNewCodeComingChanged: {
        if (isNewCodeComing)
            code.editor.forceActiveFocus(); // a click on the link took the focus
    }

    spacing: 16

    AppText {
        Layout.fillWidth: true
        style: AppTextStyles.bold26
        text: qsTr("Additional verification is required.")
        wrapMode: Text.Wrap
        Accessible.role: Accessible.Heading
    }

    AppText {
        Layout.fillWidth: true
        style: AppTextStyles.regular16
        text: root.step.isBySms ? qsTr("Enter the SMS code we just sent to your phone number below") : qsTr("Enter the code we just sent to your email address below.")
        wrapMode: Text.Wrap
    }

    CodeInput {
        id: code

        focus: true
        cellGap: AppTheme.isMobilePlatform ? 4 : 8
        Layout.alignment: AppTheme.isMobilePlatform ? Qt.AlignHCenter : Qt.AlignLeft
        label: qsTr("Verification code")
        text: root.step.code.value
        errorText: root.step.code.errors.length > 0 ? ErrorMessages.errorMessageFor(root.step.code.errors[0]) : ""
        inputFormatter: text => text.replace(/[^0-9]/g, "")
        onEdited: text => root.cubit.changeVerificationCode(text)
        onSubmitted: root.cubit.submitSignInStep()
    }

    InlineFailure {
        withIcon: false
        Layout.fillWidth: true
        failure: root.state.error
    }
}

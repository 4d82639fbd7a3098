import Orvo.Registration

// The second step, with the code that was sent by SMS.
ConfirmCodeStep {
    id: root

    required property CompanySignUpFlowCubit flow

    cubit: ConfirmPhoneCubit {
        flow: root.flow
    }
    title: ""
    explanation: qsTr("An SMS code has been sent to the phone number provided in the previous step. Enter it below")
    codeLabel: qsTr("SMS code")
    resendText: qsTr("Didn't receive an SMS?")
}

import Orvo.Registration

// The third step, after which the new administrator is signed in.
ConfirmCodeStep {
    id: root

    required property CompanySignUpFlowCubit flow

    cubit: ConfirmEmailCubit {
        flow: root.flow
    }
    title: qsTr("Last step!")
    explanation: qsTr("We have sent an activation code to your email address <bold>%1</bold>. Enter it to continue.")
    explanationValues: [flow.state.email]
    codeLabel: qsTr("Activation code")
    resendText: qsTr("Didn't receive an email?")
}

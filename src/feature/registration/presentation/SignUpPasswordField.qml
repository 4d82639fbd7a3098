import QtQuick

import Orvo.Registration
import Orvo.Ui

// A password of the sign-up form.
PasswordField {
    id: root

    required property CompanySignUpCubit cubit
    required property int input // a SignUpInput
    readonly property textInput value: cubit.state.input(input)

    text: value.value
    errors: value.errors
    readOnly: cubit.state.isLoading
    onEdited: text => cubit.changeInput(input, text)
}

import QtQuick
import QtQuick.Layouts

import Orvo.Authentication
import Orvo.Ui

ColumnLayout {
    id: root

    required property SignInCubit cubit
    readonly property signInFormState state: cubit.state

    spacing: 24

    AppText {
        Layout.fillWidth: true
        style: AppTextStyles.bold26
        text: qsTr("Good to see you!\nSign in to your QV account")
        wrapMode: Text.Wrap
        Accessible.role: Accessible.Heading
    }

    TileGrid {
        columns: 2
        minTileWidth: 260
        spacing: 16
        runSpacing: 24
        Layout.fillWidth: true

        LabeledTextField {
            focus: true
            label: qsTr("QV Number / Email")
            text: root.state.identity.value
            errors: root.state.identity.errors
            readOnly: root.state.isLoading
            inputMethodHints: Qt.ImhNoPredictiveText | Qt.ImhNoAutoUppercase
            onEdited: text => root.cubit.changeSignInIdentity(text)
        }

        PasswordField {
            label: qsTr("Password")
            text: root.state.password.value
            errors: root.state.password.errors
            readOnly: root.state.isLoading
            onEdited: text => root.cubit.changeSignInPassword(text)
            onSubmitted: root.cubit.submitSignInStep()
        }
    }

    InlineFailure {
        Layout.fillWidth: true
        failure: root.state.error
        withIcon: root.state.isVerificationLimitReached
    }
}

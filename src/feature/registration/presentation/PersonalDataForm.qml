import QtQuick
import QtQuick.Layouts

import Orvo.Registration
import Orvo.Ui

// The fields for the administrator's data, the password and the consents.
FormCard {
    id: root

    required property CompanySignUpCubit cubit
    readonly property registrationFormState state: cubit.state

    ColumnLayout {
        spacing: 16

        AppText {
            Layout.fillWidth: true
            style: AppTextStyles.bold26
            text: qsTr("Provide your details")
            wrapMode: Text.Wrap
            Accessible.role: Accessible.Heading
        }

        AppText {
            Layout.fillWidth: true
            style: AppTextStyles.regular14
            text: qsTr("As an administrator, you will have the ability to manage your organization's users.")
            wrapMode: Text.Wrap
        }

        TileGrid {
            Layout.fillWidth: true
            Layout.topMargin: 24
            columns: 2
            minTileWidth: 220
            spacing: 32
            runSpacing: 40

            SignUpField {
                focus: true
                cubit: root.cubit
                input: SignUpInput.GivenName
                label: qsTr("First name")
            }

            SignUpField {
                cubit: root.cubit
                input: SignUpInput.FamilyName
                label: qsTr("Last name")
                optional: true
            }

            SignUpField {
                cubit: root.cubit
                input: SignUpInput.Email
                label: qsTr("Email")
                inputMethodHints: Qt.ImhEmailCharactersOnly | Qt.ImhNoPredictiveText | Qt.ImhNoAutoUppercase
            }

            PhoneNumberFields {
                readonly property textInput prefixInput: root.state.input(SignUpInput.PhonePrefix)
                readonly property textInput numberInput: root.state.input(SignUpInput.PhoneNumber)

                prefix: prefixInput.value
                prefixErrors: prefixInput.errors
                number: numberInput.value
                numberErrors: numberInput.errors
                readOnly: root.state.isLoading
                onPrefixEdited: text => root.cubit.changeInput(SignUpInput.PhonePrefix, text)
                onNumberEdited: text => root.cubit.changeInput(SignUpInput.PhoneNumber, text)
            }
        }

        InlineFailure {
            Layout.fillWidth: true
            failure: root.state.userSectionError
        }

        AppText {
            Layout.fillWidth: true
            Layout.topMargin: 16
            style: AppTextStyles.regular14
            text: qsTr("In the following steps, we will ask you to verify the provided phone number and email address.")
            wrapMode: Text.Wrap
        }

        AppText {
            Layout.fillWidth: true
            Layout.topMargin: 64
            style: AppTextStyles.bold26
            text: qsTr("Create a password for your account")
            wrapMode: Text.Wrap
            Accessible.role: Accessible.Heading
        }

        AppText {
            Layout.fillWidth: true
            style: AppTextStyles.regular14
            text: qsTr("The password should be at least 8 characters long (including at least two types from the set: letter, number, special characters)")
            wrapMode: Text.Wrap
        }

        TileGrid {
            Layout.fillWidth: true
            Layout.topMargin: 16
            columns: 2
            minTileWidth: 220
            spacing: 32
            runSpacing: 40

            SignUpPasswordField {
                cubit: root.cubit
                input: SignUpInput.Password
                label: qsTr("Password")
            }

            SignUpPasswordField {
                cubit: root.cubit
                input: SignUpInput.RepeatPassword
                label: qsTr("Repeat password")
            }
        }

        ServiceConsents {
            Layout.fillWidth: true
            Layout.topMargin: 64
            spacing: 16
            terms: root.state.consent(SignUpInput.AcceptTerms)
            privacy: root.state.consent(SignUpInput.AcceptPrivacy)
            marketing: root.state.consent(SignUpInput.AcceptMarketing)
            termsAction: isGiven => root.cubit.changeConsent(SignUpInput.AcceptTerms, isGiven)
            privacyAction: isGiven => root.cubit.changeConsent(SignUpInput.AcceptPrivacy, isGiven)
            marketingAction: isGiven => root.cubit.changeConsent(SignUpInput.AcceptMarketing, isGiven)
            refusal: root.state.lacksConsents ? qsTr("Consent is required") : ""
        }
    }
}

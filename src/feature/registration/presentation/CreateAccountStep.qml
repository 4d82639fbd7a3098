import QtQuick
import QtQuick.Layouts

import Orvo.Registration
import Orvo.Ui

// The first step: the form with the data of the company and its administrator.
FocusScope {
    id: root

    required property CompanySignUpFlowCubit flow
    property CompanySignUpCubit cubit: CompanySignUpCubit {
        flow: root.flow
        onRefused: WrongFields.focusFirst(column)
    }
    readonly property registrationFormState state: cubit.state

    focus: true
    implicitHeight: column.implicitHeight

    InputBlocker {
        isOn: root.state.isLoading
    }

    ColumnLayout {
        id: column

        width: parent.width
        spacing: 48

        PersonalDataForm {
            Layout.fillWidth: true
            cubit: root.cubit
        }

        CompanyDataForm {
            Layout.fillWidth: true
            cubit: root.cubit
        }

        ColumnLayout {
            spacing: 16

            InlineFailure {
                Layout.fillWidth: true
                failure: root.state.apiError
            }

            PrimaryButton {
                Layout.fillWidth: true
                text: qsTr("Create account")
                loading: root.state.isLoading
                action: () => root.cubit.submitCompanySignUp()
            }
        }
    }
}

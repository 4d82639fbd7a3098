import QtQuick
import QtQuick.Layouts

import Orvo.Registration
import Orvo.Ui

// The first step: everything that the service wants to know of the company.
FocusScope {
    id: root

    required property CompanySignUpFlowCubit flow
    property CompanySignUpCubit cubit: CompanySignUpCubit {
        flow: root.flow
        onRefused: Qt.callLater(() => root.firstWrongField(column)?.editor.forceActiveFocus(Qt.TabFocusReason))
    }
    readonly property registrationFormState state: cubit.state

    function firstWrongField(item: var): var {
        if (item.hasErrors !== undefined)
            return item.hasErrors ? item : null;
        for (const child of Array.from(item.children)) {
            const found = firstWrongField(child);
            if (found)
                return found;
        }
        return null;
    }

    focus: true
    implicitHeight: column.implicitHeight
    enabled: !state.isLoading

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

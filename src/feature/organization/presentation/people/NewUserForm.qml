pragma ComponentBehavior: Bound

import QtQuick
import QtQuick.Layouts

import Orvo.Organization
import Orvo.Ui

// The data and permissions of a new person.
ColumnLayout {
    id: root

    required property AddUserDialogCubit cubit
    readonly property addUserState form: cubit.state

    component Field: LabeledTextField {
        required property textInput input

        text: input.value
        errors: input.errors
        readOnly: root.form.isBusy
        onSubmitted: root.cubit.submit()
    }

    spacing: 24
    Component.onCompleted: firstName.forceActiveFocus(Qt.OtherFocusReason)

    Connections {
        target: root.cubit

        function onRefused() {
            WrongFields.focusFirst(root);
        }
    }

    TileGrid {
        columns: 2
        minTileWidth: 260
        spacing: 32
        runSpacing: 24
        Layout.fillWidth: true

        Field {
            id: firstName

            label: qsTr("First name")
            input: root.form.firstName
            onEdited: text => root.cubit.setFirstName(text)
        }

        Field {
            label: qsTr("Last name")
            optional: true
            input: root.form.lastName
            onEdited: text => root.cubit.setLastName(text)
        }

        Field {
            label: qsTr("Email")
            input: root.form.email
            inputMethodHints: Qt.ImhEmailCharactersOnly | Qt.ImhNoPredictiveText | Qt.ImhNoAutoUppercase
            onEdited: text => root.cubit.setEmail(text)
        }

        PhoneNumberFields {
            prefix: root.form.phonePrefix.value
            prefixErrors: root.form.phonePrefix.errors
            number: root.form.phoneNumber.value
            numberErrors: root.form.phoneNumber.errors
            readOnly: root.form.isBusy
            onPrefixEdited: text => root.cubit.setPhonePrefix(text)
            onNumberEdited: text => root.cubit.setPhoneNumber(text)
            onSubmitted: root.cubit.submit()
        }

        Field {
            label: qsTr("Position")
            optional: true
            input: root.form.position
            onEdited: text => root.cubit.setPosition(text)
        }
    }

    GenderField {
        label: qsTr("Gender <optional>(optional)</optional>")
        woman: qsTr("Female")
        man: qsTr("Male")
        gender: root.form.gender
        action: gender => root.cubit.setGender(gender)
        Layout.fillWidth: true
    }

    EntitlementsPicker {
        visible: !root.form.isAdmin
        question: qsTr("User has entitlements to contacts:")
        isSpecific: root.form.isSpecific
        reachable: root.form.reachable
        selectedGroups: root.form.selectedGroups
        choose: isSpecific => root.cubit.setEntitlements(isSpecific)
        onGroupsChosen: ids => root.cubit.setSelectedGroups(ids)
        Layout.fillWidth: true
    }

    RowLayout {
        spacing: 16

        SelectionCheckbox {
            text: administrator.text
            value: root.form.isAdmin
            action: isAdmin => root.cubit.setAdmin(isAdmin)
        }

        AppText {
            id: administrator

            style: AppTextStyles.regular16
            text: qsTr("User has admin privileges (can manage users)")
            wrapMode: Text.Wrap
            Accessible.ignored: true
            Layout.fillWidth: true
        }
    }

    InlineFailure {
        failure: root.form.failure
        Layout.fillWidth: true
    }

    RowLayout {
        spacing: 32

        AppText {
            style: AppTextStyles.regular14
            text: qsTr("Account activation link will be sent to the user at the\nprovided email address")
            wrapMode: Text.Wrap
            Layout.fillWidth: true
        }

        PrimaryButton {
            text: qsTr("Create")
            loading: root.form.isBusy
            action: root.form.isComplete ? () => root.cubit.submit() : null
            Layout.preferredWidth: 240
        }
    }
}

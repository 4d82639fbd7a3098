pragma ComponentBehavior: Bound

import QtQuick
import QtQuick.Layouts

import Orvo.Organization
import Orvo.Ui

// The form for a person's data and permissions, with buttons that reset the password and delete the
// account.
ColumnLayout {
    id: root

    required property EditOrganizationUserDialogCubit cubit
    required property bool isBlocked
    readonly property editOrganizationUserState person: cubit.state

    component Field: LabeledTextField {
        required property textInput input

        text: input.value
        errors: input.errors
        readOnly: root.person.isSaving
        onSubmitted: root.cubit.saveEditedPerson()
    }

    spacing: 24
    Component.onCompleted: firstName.forceActiveFocus(Qt.OtherFocusReason)

    Connections {
        target: root.cubit

        function onGroupsChanged() {
            entitlements.showGroups();
        }

        function onRefused() {
            WrongFields.focusFirst(root);
        }
    }

    RowLayout {
        spacing: 12

        AppText {
            style: AppTheme.dialogTexts.bodyStyle
            text: qsTr("In group: ") + root.person.groupPath
            maximumLineCount: 3
            elide: Text.ElideRight
            wrapMode: Text.Wrap
            Layout.fillWidth: true
            Layout.maximumWidth: Math.ceil(implicitWidth)
        }

        AnimatedLinkText {
            text: qsTr("Change")
            action: () => AppNavigator.pushRequested("changeUserGroupDialog", {
                personId: root.person.personId,
                name: root.person.savedName
            })
        }
    }

    TileGrid {
        columns: 2
        minTileWidth: 260
        spacing: 40
        runSpacing: 32
        Layout.fillWidth: true

        Field {
            id: firstName

            label: qsTr("First Name")
            input: root.person.firstName
            onEdited: text => root.cubit.setFirstName(text)
        }

        Field {
            label: qsTr("Last Name")
            optional: true
            input: root.person.surname
            onEdited: text => root.cubit.setSurname(text)
        }

        FixedField {
            label: qsTr("Email")
            text: root.person.email
        }

        FixedField {
            label: qsTr("Phone Number")
            text: root.person.phone
        }

        Field {
            label: qsTr("Position")
            optional: true
            input: root.person.position
            onEdited: text => root.cubit.setPosition(text)
        }

        FixedField {
            label: qsTr("QV Number")
            text: root.person.qvNumber
        }
    }

    GenderField {
        gender: root.person.gender
        action: gender => root.cubit.setGender(gender)
        Layout.fillWidth: true
    }

    ColumnLayout {
        visible: !root.person.isAdmin
        spacing: 24

        FadingDivider {
            Layout.fillWidth: true
        }

        EntitlementsPicker {
            id: entitlements

            question: qsTr("User has access permissions to contacts:")
            isSpecific: root.person.isSpecific
            reachable: root.person.reachable
            selectedGroups: root.person.selectedGroups
            choose: isSpecific => root.cubit.setEntitlements(isSpecific)
            onGroupsChosen: ids => root.cubit.setSelectedGroups(ids)
            Layout.fillWidth: true
        }
    }

    FadingDivider {
        Layout.fillWidth: true
    }

    RowLayout {
        spacing: 16

        ToggleSwitch {
            text: administrator.text
            on: root.person.isAdmin
            action: isAdmin => root.cubit.setAdmin(isAdmin)
        }

        AppText {
            id: administrator

            style: AppTextStyles.regular16
            text: qsTr("User has administrator privileges (can manage users)")
            wrapMode: Text.Wrap
            Accessible.ignored: true
            Layout.fillWidth: true
        }
    }

    ProcessStatusButton {
        status: {
            if (root.person.failure.isShown)
                return DialogActionStatus.Error;
            return root.person.isPasswordSent ? DialogActionStatus.Successful : DialogActionStatus.None;
        }
        successText: qsTr("A new password has been sent via SMS to the user's phone number")
        errorText: ErrorMessages.errorMessageFor(root.person.failure)
        Layout.fillWidth: true
    }

    TileGrid {
        columns: 3
        minTileWidth: 200
        spacing: 32
        runSpacing: 16
        Layout.fillWidth: true

        SecondaryButton {
            text: root.person.isActive ? qsTr("Reset password") : qsTr("Resend link")
            leadingIcon: IconAssets.refresh
            action: root.person.canReset && !root.isBlocked ? () => root.cubit.resetEditedPersonPassword() : null
        }

        PrimaryButton {
            text: qsTr("Delete account")
            leadingIcon: IconAssets.trash
            variant: AppTheme.dangerButton
            loading: root.person.isRemoving
            action: root.person.isSaving ? null : () => AppNavigator.pushRequested("removeUserFromOrganizationDialog", {
                cubit: root.cubit
            })
        }

        PrimaryButton {
            text: qsTr("Save changes")
            loading: root.person.isSaving
            action: root.person.isRemoving ? null : () => root.cubit.saveEditedPerson()
        }
    }
}

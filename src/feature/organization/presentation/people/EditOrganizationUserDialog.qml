pragma ComponentBehavior: Bound

import QtQuick
import QtQuick.Layouts

import Orvo.Organization
import Orvo.Ui

// Lets an administrator view and edit a person of the company.
ScrolledDialog {
    id: root

    required property var personId
    required property bool isBlocked

    property EditOrganizationUserDialogCubit cubit: EditOrganizationUserDialogCubit {
        onSaved: AppNavigator.closeRequested(root)
        onRemoved: AppNavigator.closeRequested(root)
    }
    readonly property editOrganizationUserState person: cubit.state

    title: qsTr("Edit User")
    subject: person.savedName
    titleDetail: {
        if (!person.progress.isLoaded)
            return "";
        if (isBlocked)
            return person.isActive ? qsTr("(account blocked)") : qsTr("(account not activated and blocked)");
        return person.isActive ? "" : qsTr("(account not activated)");
    }
    maxWidth: person.progress.hasFailed ? 438 : 960
    Component.onCompleted: cubit.loadEditedPerson(personId)

    UnsavedChanges {
        present: root.person.hasChanges
    }

    PageLoader {
        visible: !root.person.progress.isLoaded && !root.person.progress.hasFailed
        Layout.alignment: Qt.AlignHCenter
        Layout.margins: 48
    }

    ColumnLayout {
        visible: root.person.progress.hasFailed
        spacing: 32

        InlineErrorMessage {
            text: qsTr("Failed to fetch user data")
            Layout.fillWidth: true
        }

        PrimaryButton {
            text: qsTr("Try again")
            action: () => root.cubit.loadEditedPerson(root.personId)
            Layout.fillWidth: true
        }
    }

    LazyView {
        active: root.person.progress.isLoaded
        visible: active
        focus: true
        Layout.fillWidth: true
        view: EditOrganizationUserForm {
            cubit: root.cubit
            isBlocked: root.isBlocked
        }
    }
}

import QtQuick
import QtQuick.Layouts

import Orvo.Contacts
import Orvo.Ui

// Asks before it removes a person from the contacts.
TitledDialog {
    id: root

    required property string contactId
    required property string name

    property ContactDialogCubit cubit: ContactDialogCubit {}
    readonly property bool isDone: cubit.state.isDone

    implicitWidth: 541
    title: qsTr("Remove Contact")
    subject: name
    onIsDoneChanged: AppNavigator.closeRequested(root)

    ColumnLayout {
        spacing: 4

        AppText {
            style: AppTheme.dialogTexts.bodyStyle
            text: qsTr("Are you sure you want to remove")
            wrapMode: Text.Wrap
            Layout.fillWidth: true
        }

        AppText {
            style: AppTextStyles.bold18
            text: root.name
            maximumLineCount: 1
            elide: Text.ElideRight
            Layout.fillWidth: true
        }

        AppText {
            style: AppTheme.dialogTexts.bodyStyle
            text: qsTr("from your contact list?")
            wrapMode: Text.Wrap
            Layout.fillWidth: true
        }
    }

    InlineErrorMessage {
        visible: root.cubit.state.status === DialogActionStatus.Error
        text: qsTr("Failed to remove user")
        Layout.fillWidth: true
    }

    PrimaryButton {
        focus: true
        text: qsTr("Yes, remove")
        variant: AppTheme.dangerButton
        loading: root.cubit.state.isBusy || root.isDone
        action: () => root.cubit.removeContact(root.contactId)
        Layout.fillWidth: true
    }
}

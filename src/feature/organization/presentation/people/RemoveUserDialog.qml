import QtQuick
import QtQuick.Layouts

import Orvo.Organization
import Orvo.Ui

// Asks before it removes a person. The dialog below it shows the progress.
TitledDialog {
    id: root

    required property EditOrganizationUserDialogCubit cubit

    implicitWidth: 541
    title: qsTr("Remove user")
    subject: cubit?.state.savedName ?? ""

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
            text: (root.cubit?.state.savedName ?? "") + "?"
            maximumLineCount: 1
            elide: Text.ElideRight
            Layout.fillWidth: true
        }
    }

    AppText {
        style: AppTextStyles.regular14.withColor(AppTheme.darkGrey)
        text: qsTr("This action is irreversible and will permanently delete all data associated with this account, including messages, files, and other information. Once deleted, there will be no possibility of recovering any data or restoring the account.")
        wrapMode: Text.Wrap
        Layout.fillWidth: true
    }

    PrimaryButton {
        focus: true
        text: qsTr("Yes, remove")
        leadingIcon: IconAssets.trash
        variant: AppTheme.dangerButton
        action: () => {
            root.cubit?.removeEditedPerson();
            AppNavigator.closeRequested(root);
        }
        Layout.fillWidth: true
    }
}

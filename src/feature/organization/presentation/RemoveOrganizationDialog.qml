import QtQuick
import QtQuick.Layouts

import Orvo.Organization
import Orvo.Ui

// Asks before it deletes the company with all its accounts.
TitledDialog {
    id: root

    property RemoveOrganizationCubit cubit: RemoveOrganizationCubit {
        onFailed: failure.open()
    }

    implicitWidth: 672
    title: qsTr("Account deletion")

    TaggedText {
        style: AppTheme.dialogTexts.bodyStyle
        text: qsTr("Are you sure you want to delete your organization's administrator account? If you confirm this action, all data on this account will be deleted, especially employee accounts created in Orvo, starting with the number <bold>%1</bold>").arg(root.cubit.state.number)
        Layout.fillWidth: true
    }

    TileGrid {
        columns: 2
        minTileWidth: 200
        spacing: 32
        runSpacing: 16
        Layout.fillWidth: true

        PrimaryButton {
            text: qsTr("Yes, delete account")
            variant: AppTheme.dangerButton
            loading: root.cubit.state.isBusy
            action: () => root.cubit.removeOrganizationWithAdmin()
        }

        PrimaryButton {
            focus: true
            text: qsTr("No, cancel")
            loading: root.cubit.state.isBusy
            action: () => AppNavigator.closeRequested(root)
        }
    }

    DialogPopup {
        id: failure

        contentItem: TitledDialog {
            title: root.title
            closeAction: () => failure.close()

            InlineErrorMessage {
                text: qsTr("Failed to remove the account")
                Layout.fillWidth: true
            }
        }
    }
}

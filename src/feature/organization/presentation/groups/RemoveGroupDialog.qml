import QtQuick
import QtQuick.Layouts

import Orvo.Organization
import Orvo.Ui

// Asks before it removes an empty group.
TitledDialog {
    id: root

    required property var groupId

    property RemoveGroupDialogCubit cubit: RemoveGroupDialogCubit {
        onRemoved: AppNavigator.closeRequested(root)
    }
    readonly property bool hasFailed: cubit.state.hasFailed

    implicitWidth: 541
    title: qsTr("Remove group")
    subject: cubit.state.groupPath
    Component.onCompleted: cubit.start(groupId)
    onHasFailedChanged: focusCloseButton()

    InlineErrorMessage {
        visible: root.hasFailed
        text: qsTr("Failed to remove the group")
        Layout.fillWidth: true
    }

    ColumnLayout {
        visible: !root.hasFailed
        spacing: 4

        AppText {
            style: AppTheme.dialogTexts.bodyStyle
            text: qsTr("Are you sure you want to remove the group")
            maximumLineCount: 1
            elide: Text.ElideRight
            Layout.fillWidth: true
        }

        AppText {
            style: AppTextStyles.bold18
            text: root.cubit.state.groupPath + "?"
            maximumLineCount: 1
            elide: Text.ElideRight
            Layout.fillWidth: true
        }
    }

    PrimaryButton {
        focus: true
        visible: !root.hasFailed
        text: qsTr("Yes, remove")
        leadingIcon: IconAssets.trash
        variant: AppTheme.dangerButton
        loading: root.cubit.state.isBusy
        action: () => root.cubit.removeGroup()
        Layout.fillWidth: true
    }
}

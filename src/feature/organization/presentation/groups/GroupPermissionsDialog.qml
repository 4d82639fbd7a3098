pragma ComponentBehavior: Bound

import QtQuick
import QtQuick.Layouts

import Orvo.Organization
import Orvo.Ui

// Sets whether the people of a group may contact everyone or only selected groups.
ScrolledDialog {
    id: root

    required property var groupId

    property GroupPermissionsDialogCubit cubit: GroupPermissionsDialogCubit {
        onSaved: AppNavigator.closeRequested(root)
        onGone: AppNavigator.closeRequested(root)
        onGroupsChanged: (picker.item as GroupPicker)?.show()
    }
    readonly property groupPermissionsState permissions: cubit.state
    readonly property bool isLoaded: permissions.progress.isLoaded

    function focusChoice() {
        (picker.item ?? choice.nextItemInFocusChain()).forceActiveFocus(Qt.OtherFocusReason);
    }

    title: qsTr("Group Permissions")
    maxHeight: Window.height - 48
    Component.onCompleted: cubit.loadGroupPermissions(groupId)
    onIsLoadedChanged: Qt.callLater(focusChoice)

    UnsavedChanges {
        present: root.permissions.canSave
    }

    LoadingView {
        progress: root.permissions.progress
        retry: () => root.cubit.retry()
        Layout.fillWidth: true
        Layout.margins: 48
    }

    ColumnLayout {
        visible: root.isLoaded
        spacing: 24

        AppText {
            style: AppTheme.dialogTexts.bodyStyle
            text: qsTr("Group: ") + root.permissions.groupPath
            maximumLineCount: 1
            elide: Text.ElideRight
            Layout.fillWidth: true
        }

        AppText {
            id: caption

            style: AppTextStyles.regular16
            text: qsTr("Users in this group can contact:")
            wrapMode: Text.Wrap
            Layout.fillWidth: true
        }

        Row {
            id: choice

            spacing: 40

            RadioRow {
                question: caption.text
                label: qsTr("Everyone")
                value: true
                groupValue: root.permissions.isForEveryone
                action: () => root.cubit.chooseEveryone()
            }

            RadioRow {
                question: caption.text
                label: qsTr("Selected groups")
                value: false
                groupValue: root.permissions.isForEveryone
                action: () => root.cubit.chooseSelectedGroups()
            }
        }

        LazyView {
            id: picker

            active: root.permissions.isForEveryone === false
            visible: active
            Layout.fillWidth: true
            Layout.preferredHeight: Math.min(380, implicitHeight, Math.max(200, root.maxHeight - 388)) // keeps the rest of the dialog visible
            view: GroupPicker {
                title: qsTr("Groups to contact: ")
                mode: SelectionTreeModel.CheckboxesNoRoot
                lockedIds: [root.groupId]
                selectedIds: root.permissions.selectedGroups
                onChosen: ids => root.cubit.setSelectedGroups(ids)
            }
        }

        InlineErrorMessage {
            visible: root.permissions.isRefused
            text: qsTr("Something went wrong, try again.")
            Layout.fillWidth: true
        }

        PrimaryButton {
            text: qsTr("Save changes")
            loading: root.permissions.isBusy
            action: root.permissions.canSave ? () => root.cubit.saveGroupPermissions() : null
            Layout.fillWidth: true
        }
    }
}

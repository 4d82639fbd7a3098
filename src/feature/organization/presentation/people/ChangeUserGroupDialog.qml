pragma ComponentBehavior: Bound

import QtQuick
import QtQuick.Layouts

import Orvo.Organization
import Orvo.Ui

// Moves a person to another group.
ScrolledDialog {
    id: root

    required property var personId
    required property string name

    property ChangeUserGroupDialogCubit cubit: ChangeUserGroupDialogCubit {
        onMoved: AppNavigator.closeRequested(root)
    }
    readonly property changeUserGroupState selection: cubit.state

    title: qsTr("Change User Group")
    subject: name
    maxWidth: 960
    Component.onCompleted: cubit.startChangeUserGroup(personId)

    UnsavedChanges {
        present: root.selection.canSave
    }

    AppText {
        style: AppTheme.dialogTexts.bodyStyle
        text: qsTr("Person:") + " " + root.name
        maximumLineCount: 1
        elide: Text.ElideRight
        Layout.fillWidth: true
    }

    AppText {
        style: AppTheme.dialogTexts.bodyStyle
        text: qsTr("Currently:") + " " + root.selection.currentPath
        maximumLineCount: 1
        elide: Text.ElideRight
        Layout.fillWidth: true
    }

    LazyView {
        active: root.selection.currentGroupId !== 0
        Layout.fillWidth: true
        Layout.preferredHeight: Math.min(450, implicitHeight)
        view: GroupPicker {
            title: qsTr("Select a new group:")
            mode: SelectionTreeModel.RadioButtons
            selectedIds: [root.selection.currentGroupId]
            onChosen: ids => root.cubit.selectNewGroup(ids)
            Component.onCompleted: forceActiveFocus(Qt.OtherFocusReason)
        }
    }

    InlineErrorMessage {
        visible: root.selection.isRefused
        text: qsTr("Something went wrong, try again.")
        Layout.fillWidth: true
    }

    PrimaryButton {
        text: qsTr("Save changes")
        loading: root.selection.isBusy
        action: root.selection.canSave ? () => root.cubit.saveNewGroup() : null
        Layout.fillWidth: true
    }
}

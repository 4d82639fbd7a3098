import QtQuick
import QtQuick.Layouts

import Orvo.Organization
import Orvo.Ui

// Adds a top-level group or a subgroup.
TitledDialog {
    id: root

    property var groupId // the parent group; undefined for a top-level group

    readonly property bool isSubgroup: groupId !== undefined
    property AddGroupDialogCubit cubit: AddGroupDialogCubit {
        onAdded: AppNavigator.closeRequested(root)
    }

    title: isSubgroup ? qsTr("Add Subgroup") : qsTr("Add Group")
    spacing: 24
    Component.onCompleted: if (isSubgroup) cubit.setParentGroup(groupId)

    UnsavedChanges {
        present: root.cubit.state.name.value !== ""
    }

    AppText {
        visible: root.isSubgroup
        style: AppTheme.dialogTexts.bodyStyle
        text: qsTr("In group: ") + root.cubit.state.groupName
        maximumLineCount: 3
        elide: Text.ElideRight
        wrapMode: Text.Wrap
        Layout.fillWidth: true
    }

    LabeledTextField {
        id: field

        focus: true
        label: root.isSubgroup ? qsTr("Subgroup Name") : qsTr("Group Name")
        text: root.cubit.state.name.value
        errors: root.cubit.state.name.errors
        readOnly: root.cubit.state.isBusy
        onEdited: text => root.cubit.onNameChanged(text)
        onSubmitted: root.cubit.submitGroupName()
        Layout.fillWidth: true
    }

    ProcessStatusButton {
        status: root.cubit.state.hasFailed ? DialogActionStatus.Error : DialogActionStatus.None
        successText: ""
        errorText: root.isSubgroup ? qsTr("Failed to add subgroup") : qsTr("Failed to add group")
        Layout.fillWidth: true
    }

    PrimaryButton {
        readonly property bool isTyped: root.cubit.state.name.value !== ""

        text: isTyped ? qsTr("Save") : qsTr("Create")
        loading: root.cubit.state.isBusy
        action: isTyped ? () => root.cubit.submitGroupName() : null
        Layout.fillWidth: true
    }
}

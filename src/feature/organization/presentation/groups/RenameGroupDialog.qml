import QtQuick
import QtQuick.Layouts

import Orvo.Organization
import Orvo.Ui

// Renames a group.
TitledDialog {
    id: root

    required property var groupId

    property RenameGroupDialogCubit cubit: RenameGroupDialogCubit {
        onSaved: AppNavigator.closeRequested(root)
    }
    readonly property bool hasFailed: cubit.state.hasFailed

    title: qsTr("Rename")
    Component.onCompleted: cubit.startRenaming(groupId)
    onHasFailedChanged: focusCloseButton()

    UnsavedChanges {
        present: root.cubit.state.isRenamed && !root.hasFailed
    }

    InlineErrorMessage {
        visible: root.hasFailed
        text: qsTr("Failed to rename group")
        Layout.fillWidth: true
    }

    LabeledTextField {
        focus: true
        visible: !root.hasFailed
        label: qsTr("Group Name")
        text: root.cubit.state.name.value
        errors: root.cubit.state.name.errors
        readOnly: root.cubit.state.isBusy
        onEdited: text => root.cubit.onNameChanged(text)
        onSubmitted: root.cubit.saveGroupName()
        onHasErrorsChanged: if (hasErrors) forceActiveFocus(Qt.OtherFocusReason)
        Layout.fillWidth: true
    }

    PrimaryButton {
        visible: !root.hasFailed
        text: qsTr("Save Changes")
        loading: root.cubit.state.isBusy
        action: root.cubit.state.canRename ? () => root.cubit.saveGroupName() : null
        Layout.fillWidth: true
    }
}

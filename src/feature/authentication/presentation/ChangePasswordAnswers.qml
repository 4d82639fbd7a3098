import QtQuick
import QtQuick.Layouts

import Orvo.Authentication
import Orvo.Ui

// The buttons of the form in which the user changes the password.
RowLayout {
    id: root

    required property ChangePasswordCubit cubit
    readonly property bool isDone: cubit.state.status === DialogActionStatus.Successful

    spacing: 16
    onIsDoneChanged: cancel.forceActiveFocus()

    SecondaryButton {
        id: cancel

        Layout.fillWidth: true
        Layout.fillHeight: true // the other button's text may need two lines
        Layout.preferredWidth: 1
        text: qsTr("Cancel")
        action: () => AppNavigator.closeRequested(root)
    }

    PrimaryButton {
        Layout.fillWidth: true
        Layout.preferredWidth: 1
        text: qsTr("Change password")
        loading: root.cubit.state.status === DialogActionStatus.Processing
        action: root.isDone ? null : () => root.cubit.submitPasswordChange()
    }
}

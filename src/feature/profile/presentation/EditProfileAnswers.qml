import QtQuick
import QtQuick.Layouts

import Orvo.Profile
import Orvo.Ui

// The buttons of the form for the user's own profile.
RowLayout {
    id: root

    required property EditProfileCubit cubit

    visible: cubit.state.progress.isLoaded
    spacing: 16

    SecondaryButton {
        text: qsTr("Cancel")
        action: () => AppNavigator.closeRequested(root)
        Layout.fillWidth: true
        Layout.preferredWidth: 1
    }

    PrimaryButton {
        text: qsTr("Save")
        loading: root.cubit.state.status === DialogActionStatus.Processing
        action: root.cubit.state.canSave ? () => root.cubit.save() : null
        Layout.fillWidth: true
        Layout.preferredWidth: 1
    }
}

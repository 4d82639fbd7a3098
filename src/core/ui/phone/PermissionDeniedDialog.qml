import QtQuick

import Orvo.Ui

// Says what the system keeps from Orvo, and leads to the settings where that is changed.
AppDialog {
    id: root

    property string description: qsTr("Orvo has not received access to photos or videos. To enable access, tap Settings and turn on Photos.")

    readonly property OpenAppSettingsDialogCubit cubit: OpenAppSettingsDialogCubit {}

    title: description
    spacing: 24

    SecondaryButton {
        text: qsTr("Cancel")
        action: () => AppNavigator.closeRequested(root)
    }

    PrimaryButton {
        text: qsTr("Settings")
        horizontalPadding: 12 // the Polish word is long
        focus: true
        action: () => {
            if (root.cubit.openSettings())
                AppNavigator.closeRequested(root);
        }
    }
}

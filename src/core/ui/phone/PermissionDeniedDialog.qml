import QtQuick

import Orvo.Ui

// Explains that Orvo lacks a permission, with a button that opens the system's settings.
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

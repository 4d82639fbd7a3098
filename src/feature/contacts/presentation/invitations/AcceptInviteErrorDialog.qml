import QtQuick

import Orvo.Ui

// Reports that an invitation couldn't be approved, and offers to retry.
AppDialog {
    id: root

    required property var retry // a function that approves the invitation again

    title: qsTr("Failed to approve invitation")

    SecondaryButton {
        text: qsTr("Close")
        action: () => AppNavigator.closeRequested(root)
    }

    PrimaryButton {
        focus: true
        text: qsTr("Try again")
        action: () => {
            AppNavigator.closeRequested(root);
            root.retry();
        }
    }
}

import QtQuick

import Orvo.Ui

// An invitation could not be approved. Offers another attempt.
AppDialog {
    id: root

    required property var retry // approves it again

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

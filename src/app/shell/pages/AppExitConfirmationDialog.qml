import QtQuick

import Orvo.Router
import Orvo.Ui

// Asks before the program ends during a call and, on phones, after the last step back.
AppDialog {
    id: root

    title: qsTr("Are you sure you want to close the app?")
    text: AppRouter.isInCall ? qsTr("Your call will end.") : ""

    SecondaryButton {
        text: qsTr("Cancel")
        focus: true
        action: () => AppNavigator.closeRequested(root)
    }

    PrimaryButton {
        text: qsTr("Close")
        action: () => {
            AppNavigator.closeRequested(root);
            AppRouter.quit(true);
        }
    }
}

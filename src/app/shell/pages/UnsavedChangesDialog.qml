import QtQuick

import Orvo.Router
import Orvo.Ui

// Asks the user before unsaved changes are lost.
AppDialog {
    id: root

    title: qsTr("Your changes aren't saved.")

    SecondaryButton {
        text: qsTr("Discard changes")
        action: () => AppRouter.discardChanges()
    }

    PrimaryButton {
        text: qsTr("Keep editing")
        focus: true
        action: () => AppNavigator.closeRequested(root)
    }
}

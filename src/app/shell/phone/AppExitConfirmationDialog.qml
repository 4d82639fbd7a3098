import QtQuick

import Orvo.Ui

// Asks before the program ends. Phones have no tray in which the program could keep running.
AppDialog {
    id: root

    title: qsTr("Are you sure you want to close the app?")

    SecondaryButton {
        text: qsTr("Cancel")
        focus: true
        action: () => AppNavigator.closeRequested(root)
    }

    PrimaryButton {
        text: qsTr("Close")
        action: () => Qt.quit()
    }
}

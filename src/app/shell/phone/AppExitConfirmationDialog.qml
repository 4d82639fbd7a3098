import QtQuick

import Orvo.Ui

// Phones have no tray: who leaves the program ends it.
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

import QtQuick

import Orvo.Ui

// Holds the place of a dialog that is still to come.
AppDialog {
    id: root

    title: qsTr("This is still to come.")

    PrimaryButton {
        text: qsTr("Close")
        focus: true
        action: () => AppNavigator.closeRequested(root)
    }
}

import QtQuick

import Orvo.Ui

// For dialogs that miss what they need.
AppDialog {
    id: root

    title: qsTr("This can't be shown.")

    PrimaryButton {
        text: qsTr("Close")
        focus: true
        action: () => AppNavigator.closeRequested(root)
    }
}

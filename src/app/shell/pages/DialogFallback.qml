import QtQuick

import Orvo.Ui

// Shown if a dialog lacks a required property.
AppDialog {
    id: root

    title: qsTr("This can't be shown.")

    PrimaryButton {
        text: qsTr("Close")
        focus: true
        action: () => AppNavigator.closeRequested(root)
    }
}

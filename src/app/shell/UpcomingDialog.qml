import QtQuick

import Orvo.Ui

// Holds the place of a dialog that is still to come.
AppDialog {
    required property string name

    title: name

    PrimaryButton {
        text: qsTr("Close")
        focus: true
        action: () => AppNavigator.closeRequested()
    }
}

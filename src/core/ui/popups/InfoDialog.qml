import QtQuick
import QtQuick.Layouts

import Orvo.Ui

// Tells what went wrong.
TitledDialog {
    id: root

    required property string message

    SnackbarView {
        Layout.fillWidth: true
        message.text: root.message
        message.kind: QVSnackbarMessageType.Error
        message.icon: IconAssets.error
    }
}

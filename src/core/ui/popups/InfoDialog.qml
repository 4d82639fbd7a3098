import QtQuick
import QtQuick.Layouts

import Orvo.Ui

// A dialog with an error message.
TitledDialog {
    id: root

    required property string message

    spacing: AppTheme.isMobilePlatform ? 12 : 32

    SnackbarView {
        Layout.fillWidth: true
        message.text: root.message
        message.kind: QVSnackbarMessageType.Error
        message.icon: IconAssets.error
    }
}

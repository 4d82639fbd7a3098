import QtQuick
import QtQuick.Layouts

import Orvo.Ui

// Tells what went wrong.
ContentBox {
    id: root

    required property string message
    required property string title

    implicitWidth: 438
    padding: 48

    Accessible.role: Accessible.Dialog
    Accessible.name: title

    background: Rectangle {
        radius: 24
        color: AppTheme.white
    }

    ColumnLayout {
        spacing: 32

        RowLayout {
            AppText {
                Layout.fillWidth: true
                style: AppTextStyles.bold26
                text: root.title
                wrapMode: Text.Wrap
            }

            TapTargetIconButton {
                icon: IconAssets.close_big
                text: qsTr("Close")
                action: () => AppNavigator.closeRequested()
            }
        }

        SnackbarView {
            Layout.fillWidth: true
            message.text: root.message
            message.kind: QVSnackbarMessageType.Error
            message.icon: IconAssets.error
        }
    }
}

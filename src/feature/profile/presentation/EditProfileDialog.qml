import QtQuick
import QtQuick.Layouts

import Orvo.Profile
import Orvo.Ui

// The form in which the user changes the own entry in the public directory.
ContentBox {
    id: root

    implicitWidth: Math.min(906, Window.width - 64)
    implicitHeight: Math.min(area.contentHeight, Math.round(Window.height * 0.8))

    Accessible.role: Accessible.Dialog
    Accessible.name: title.text

    background: Rectangle {
        radius: 24
        color: AppTheme.white
    }

    ScrollArea {
        id: area

        padding: 32

        content: ColumnLayout {
            spacing: 24

            RowLayout {
                AppText {
                    id: title

                    style: AppTextStyles.bold26
                    text: qsTr("Edit profile")
                    Layout.fillWidth: true
                }

                TapTargetIconButton {
                    icon: IconAssets.close_big
                    text: qsTr("Close")
                    action: () => AppNavigator.leaveRequested(root)
                }
            }

            EditProfileView {
                Layout.fillWidth: true
            }
        }
    }
}

import QtQuick
import QtQuick.Layouts

import Orvo.Ui

// The signed-in user's own data. So far it has the password only.
ScrollArea {
    padding: 32

    content: RowLayout {
        spacing: 24

        ColumnLayout {
            spacing: 16

            AppText {
                Layout.fillWidth: true
                style: AppTextStyles.bold18
                text: qsTr("Password:")
            }

            AppText {
                Layout.fillWidth: true
                style: AppTextStyles.regular14
                text: qsTr("To change the password, enter the current password, then type a new one.")
                wrapMode: Text.Wrap
            }

            RowLayout {
                spacing: 6

                AppText {
                    style: AppTextStyles.regular14
                    color: AppTheme.greyText
                    text: qsTr("Current password")
                }

                AppText {
                    style: AppTextStyles.regular14
                    text: "**********"
                    Accessible.ignored: true
                }
            }
        }

        MicroButton {
            text: qsTr("Change password")
            action: () => AppNavigator.pushRequested("changePassword", undefined)
        }
    }
}

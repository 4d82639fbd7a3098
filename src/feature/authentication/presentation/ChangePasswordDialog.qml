import QtQuick
import QtQuick.Layouts

import Orvo.Authentication
import Orvo.Ui

// The signed-in user chooses another password.
ContentBox {
    id: root

    property ChangePasswordCubit cubit: ChangePasswordCubit {}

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

                    Layout.fillWidth: true
                    style: AppTextStyles.bold26
                    text: qsTr("Change password")
                    wrapMode: Text.Wrap
                }

                TapTargetIconButton {
                    icon: IconAssets.close_big
                    text: qsTr("Close")
                    action: () => AppNavigator.leaveRequested(root)
                }
            }

            ChangePasswordForm {
                Layout.fillWidth: true
                cubit: root.cubit
            }

            ChangePasswordAnswers {
                cubit: root.cubit
            }
        }
    }
}

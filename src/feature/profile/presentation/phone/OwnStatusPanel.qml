import QtQuick
import QtQuick.Layouts

import Orvo.Profile
import Orvo.Ui

// The signed-in user's name, status and description, with buttons to change them.
ColumnLayout {
    id: root

    required property UserMenuCubit user
    property StatusPickerCubit status: StatusPickerCubit {}

    signal closeRequested

    spacing: 0

    OwnNameBar {
        user: root.user
        text: root.user.state.shortName
        Layout.leftMargin: 12

        TapTargetIconButton {
            icon: IconAssets.close_medium
            text: qsTr("Close")
            action: () => root.closeRequested()
        }
    }

    TappableSurface {
        padding: 12
        text: qsTr("Your status")
        action: () => picker.open()
        Layout.fillWidth: true

        Accessible.role: Accessible.ButtonMenu
        Accessible.description: PresenceLooks.names[root.status.state.status]

        contentItem: RowLayout {
            spacing: 12

            PresenceStatusIcon {
                status: root.status.state.status
                Accessible.ignored: true
            }

            AppText {
                style: AppTextStyles.regular16
                text: PresenceLooks.names[root.status.state.status]
                Accessible.ignored: true
            }

            SvgIcon {
                icon: IconAssets.chevron_down
                size: 20
                Layout.leftMargin: -8
            }

            Item {
                Layout.fillWidth: true
            }
        }
    }

    TappableSurface {
        padding: 12
        text: root.user.state.description || qsTr("Set description…")
        action: () => AppNavigator.pushRequested("changeDescription", undefined)
        Layout.fillWidth: true

        contentItem: RowLayout {
            spacing: 12

            DescriptionBox {
                description: root.user.state.description
                Layout.fillWidth: true
            }

            SvgIcon {
                icon: IconAssets.edit_outline
            }
        }
    }

    StatusPickerMenu {
        id: picker

        cubit: root.status
    }
}

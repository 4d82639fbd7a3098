import QtQuick

import Orvo.Profile
import Orvo.Ui

// The signed-in user's own menu.
AppPopupMenu {
    id: root

    property UserMenuCubit cubit: UserMenuCubit {}

    signal locationRequested(string location)

    text: qsTr("Your menu")
    alignment: AppPopupMenu.BottomRight
    offset: Qt.point(-width, 8)
    enabled: !cubit.state
    entries: [
        MenuTextEntry {
            text: qsTr("Your Profile")
            icon: IconAssets.person_outlined
            action: () => root.locationRequested("/my-profile")
        },
        MenuTextEntry {
            text: qsTr("Settings")
            icon: IconAssets.settings_sliders
            action: () => root.locationRequested("/user-settings")
        },
        MenuTextEntry {
            text: qsTr("Help")
            icon: IconAssets.help_buoy
            action: () => root.cubit.openHelp()
        },
        MenuSeparatorEntry {},
        MenuTextEntry {
            text: qsTr("Sign Out")
            icon: IconAssets.logout
            action: () => root.cubit.signOut()
        }
    ]

    background: FocusFrame {
        visible: root.visualFocus
        radius: width / 2
    }

    ClippedPicture {
        size: UserAvatarSize.big
    }
}

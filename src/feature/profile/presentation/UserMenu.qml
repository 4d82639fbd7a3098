pragma ComponentBehavior: Bound

import QtQuick

import Orvo.Profile
import Orvo.Ui

// The signed-in user's own menu.
AppPopupMenu {
    id: root

    property UserMenuCubit cubit: UserMenuCubit {}
    property real room: 0 // max. width of the button; the name is hidden if it doesn't fit

    // Empty if only the number is known.
    readonly property string name: AvatarNames.isNumber(avatar.displayName) ? "" : avatar.displayName

    signal locationRequested(string location)

    text: name || qsTr("Your menu")
    alignment: AppPopupMenu.BottomRight
    offset: Qt.point(-width, 8)
    enabled: !cubit.state.isSigningOut
    entries: [
        MenuViewEntry {
            text: root.cubit.state.description || qsTr("Set description…")
            icon: IconAssets.edit
            action: () => AppNavigator.pushRequested("changeDescription", undefined)
            view: DescriptionBox {
                description: root.cubit.state.description
            }
        },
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

    rightInset: label.visible ? -6 : 0 // keeps the frame's round end away from the name
    background: FocusFrame {
        visible: root.visualFocus
        radius: avatar.width / 2
    }

    Row {
        spacing: 16

        UserAvatar {
            id: avatar

            interlocutorId: root.cubit.state.userId
            size: UserAvatarSize.medium
            Accessible.ignored: true
        }

        AppText {
            id: label

            anchors.verticalCenter: parent.verticalCenter
            visible: text !== "" && avatar.width + parent.spacing + implicitWidth <= root.room
            style: AppTextStyles.regular14
            text: root.name
            Accessible.ignored: true
        }
    }
}

import QtQuick
import QtQuick.Layouts

import Orvo.Profile
import Orvo.Router
import Orvo.Shell
import Orvo.Ui

// The contents of the main menu on phones.
ScrollArea {
    id: root

    required property UserMenuCubit user
    property DebugEntriesCubit debugging: DebugEntriesCubit {}

    signal closeRequested

    component Entry: OptionsEntry {
        verticalPadding: 12
        Layout.fillWidth: true
    }

    component Divider: FadingDivider {
        Layout.fillWidth: true
        Layout.topMargin: 8
        Layout.bottomMargin: 8
    }

    padding: 12
    barStyle: AppTheme.smallScrollbar
    enabled: !user.state.isSigningOut

    Accessible.role: Accessible.PopupMenu
    Accessible.name: qsTr("Menu")

    content: ColumnLayout {
        spacing: 0

        OwnStatusPanel {
            user: root.user
            onCloseRequested: root.closeRequested()
        }

        Divider {}

        Entry {
            text: qsTr("Conversations")
            icon: IconAssets.conversation_outline
            action: () => {
                AppRouter.openConversationsPage();
                root.closeRequested();
            }
        }

        Entry {
            text: qsTr("Contacts")
            icon: IconAssets.contacts_outline
            action: () => {
                AppRouter.go("/conversations/contacts");
                root.closeRequested();
            }
        }

        Divider {}

        Entry {
            text: qsTr("Your Profile")
            icon: IconAssets.profile
            action: () => {
                AppRouter.push("myProfile");
                root.closeRequested();
            }
        }

        Entry {
            text: qsTr("Settings")
            icon: IconAssets.settings_sliders
            action: () => {
                AppRouter.push("userSettings");
                root.closeRequested();
            }
        }

        Entry {
            text: qsTr("Help")
            icon: IconAssets.help_buoy
            action: () => root.user.openHelp()
        }

        Entry {
            text: qsTr("Sign Out")
            icon: IconAssets.logout
            action: () => root.user.signOut()
        }

        Divider {
            visible: root.debugging.isOffered
        }

        Entry {
            visible: root.debugging.isOffered
            text: "(DEBUG) Share db"
            icon: IconAssets.download
            action: () => root.debugging.saveDatabaseCopy()
        }

        Entry {
            visible: root.debugging.isOffered
            text: "(DEBUG) Push token"
            icon: IconAssets.copy
            action: () => root.debugging.copyPushToken()
        }
    }
}

import QtQuick

import Orvo.Calls
import Orvo.Contacts
import Orvo.Shell
import Orvo.Ui

// The area of one signed-in user.
FocusScope {
    id: root

    property ConnectionStatusCubit connection: ConnectionStatusCubit {}
    property StorageStatusCubit storage: StorageStatusCubit {}

    property InvitationsListCubit invitations: InvitationsListCubit {
        onArrived: invitation => AppNavigator.pushRequested("contactInvitationDialog", { invitation })
    }

    NavigationBarShell {
        anchors.fill: parent
        focus: true
        isConnected: root.connection.state
        isStorageWritable: root.storage.state
    }

    IncomingCallDialog {}
}

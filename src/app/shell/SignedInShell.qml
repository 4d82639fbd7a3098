import QtQuick

import Orvo.Calls
import Orvo.Contacts
import Orvo.Router
import Orvo.Shell
import Orvo.Ui

// The area of one signed-in user.
FocusScope {
    id: root

    property ConnectionStatusCubit connection: ConnectionStatusCubit {}
    property StorageStatusCubit storage: StorageStatusCubit {}

    property InvitationsListCubit invitations: InvitationsListCubit {
        // While some are being answered, another one only joins the list.
        onArrived: invitation => {
            if (!AppRouter.isOpen("contactInvitationDialog") && !AppRouter.isOpen("contactInvitations"))
                AppNavigator.pushRequested("contactInvitationDialog", { invitation });
        }
    }

    NavigationBarShell {
        anchors.fill: parent
        focus: true
        isConnected: root.connection.state
        isStorageWritable: root.storage.state
    }

    IncomingCallDialog {}
}

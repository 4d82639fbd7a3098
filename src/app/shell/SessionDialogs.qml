import QtQuick

import Orvo.Calls
import Orvo.Contacts
import Orvo.Router
import Orvo.Ui

// What opens by itself while somebody is signed in.
Item {
    property NewInvitationsCubit invitations: NewInvitationsCubit {
        // While some are being answered, another one only joins the list.
        onArrived: invitation => {
            if (!AppRouter.isOpen("contactInvitationDialog") && !AppRouter.isOpen("contactInvitations"))
                AppNavigator.pushRequested("contactInvitationDialog", { invitation });
        }
    }

    Component.onCompleted: invitations.start()

    IncomingCallDialog {}
}

import QtQuick

import Orvo.Calls
import Orvo.Contacts
import Orvo.Router
import Orvo.Ui

// Dialogs that open by themselves during a session.
Item {
    property NewInvitationsCubit invitations: NewInvitationsCubit {
        // While the user answers invitations, a new one is only added to the list.
        onArrived: invitation => {
            if (!AppRouter.isOpen("contactInvitationDialog") && !AppRouter.isOpen("contactInvitations"))
                AppNavigator.pushRequested("contactInvitationDialog", { invitation });
        }
    }

    Component.onCompleted: invitations.start()

    IncomingCallDialog {}
}

import QtQuick

import Orvo.Contacts
import Orvo.Ui

// Below its content it leads to the invitations, while some wait for an answer.
AnimatedReveal {
    id: root

    property InvitationsListCubit cubit: InvitationsListCubit {}
    readonly property int count: cubit.state
    property int shownCount: 0 // while the button hides, it keeps its text

    shown: count > 0
    onCountChanged: {
        if (count > 0)
            shownCount = count;
    }

    body: Item {
        implicitHeight: button.implicitHeight + 16

        PrimaryButton {
            id: button

            y: 16
            width: parent.width
            variant: AppTheme.bannerButton
            small: true
            text: qsTr("Invitations") + " (" + root.shownCount + ")" // qmllint disable unqualified
            action: () => AppNavigator.pushRequested("contactInvitations", undefined) // qmllint disable unqualified
        }
    }
}

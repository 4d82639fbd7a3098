import QtQuick

import Orvo.Contacts
import Orvo.Ui

// A button that opens the invitations, shown below the content while there are unanswered ones.
AnimatedReveal {
    id: root

    property InvitationsListCubit cubit: InvitationsListCubit {}
    readonly property int count: cubit.state
    property int shownCount: 0 // keeps the button's text while it fades out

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

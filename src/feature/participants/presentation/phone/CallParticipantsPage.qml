import Orvo.Participants
import Orvo.Ui

// Who is in the call that the user is in, on a phone. It closes with the call.
ParticipantsPage {
    id: root

    title: qsTr("Members of the call")
    cubit: CallParticipantsCubit {
        onCallEnded: AppNavigator.closeRequested(root)
    }
}

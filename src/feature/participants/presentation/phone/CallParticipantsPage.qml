import Orvo.Participants
import Orvo.Ui

// The participants of the user's call, on a phone. Closes when the call ends.
ParticipantsPage {
    id: root

    title: qsTr("Members of the call")
    cubit: CallParticipantsCubit {
        onCallEnded: AppNavigator.closeRequested(root)
    }
}

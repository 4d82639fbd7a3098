import Orvo.Participants
import Orvo.Ui

// The participants of the user's call. Closes when the call ends.
ParticipantsDialog {
    id: root

    title: qsTr("Members of the call")
    cubit: CallParticipantsCubit {
        onCallEnded: AppNavigator.closeRequested(root)
    }
}

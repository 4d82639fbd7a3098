import Orvo.Participants
import Orvo.Ui

// Who is in the call that the user is in. It closes with the call.
ParticipantsDialog {
    title: qsTr("Members of the call")
    cubit: CallParticipantsCubit {
        onCallEnded: AppNavigator.closeNamedRequested("videoParticipantsDialog")
    }
}

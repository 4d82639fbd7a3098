import Orvo.Participants
import Orvo.Ui

// Who is in the call that the user is in. It closes with the call.
ParticipantsDialog {
    id: root

    title: qsTr("Members of the call")
    cubit: CallParticipantsCubit {
        onCallEnded: AppNavigator.closeRequested(root)
    }
}

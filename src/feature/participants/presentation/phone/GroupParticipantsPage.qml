import QtQuick

import Orvo.Participants
import Orvo.Ui

// The members of a group conversation, on a phone. The user can leave the group here, and its
// administrator can remove members.
ParticipantsPage {
    id: root

    required property interlocutor interlocutor

    title: qsTr("Participants")
    cubit: GroupParticipantsCubit {
        Component.onCompleted: start(root.interlocutor)
    }
    onRemovalRequested: participant => removal.ask(participant)

    data: ParticipantRemoval {
        id: removal

        group: root.interlocutor
        ownName: root.cubit.state
        onGroupLeft: AppNavigator.closeRequested(root)
    }
}

import QtQuick

import Orvo.Calls
import Orvo.Ui

// The avatar of a participant. For participants who aren't contacts, and for the user, it uses the
// name from the room.
UserAvatar {
    required property participantTrack person

    interlocutorId: person.number
    displayName: AvatarNames.isNumber(cubit.state.displayName) || cubit.state.displayName === "" ? person.name : cubit.state.displayName
}

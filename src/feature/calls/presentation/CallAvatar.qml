import QtQuick

import Orvo.Calls
import Orvo.Ui

// The picture of somebody in a call. Who is no contact, as nobody is of themselves, is known by the
// name that the room gives them.
UserAvatar {
    required property participantTrack person

    interlocutorId: person.number
    displayName: AvatarNames.isNumber(cubit.state.displayName) || cubit.state.displayName === "" ? person.name : cubit.state.displayName
}

import QtQuick

import Orvo.Ui

// The presence icon of a user or a group conversation, kept up to date.
PresenceStatusIcon {
    id: root

    required property string interlocutorId
    property bool isConference: false

    readonly property UserStatusCubit cubit: UserStatusCubit {
        readonly property var source: [root.interlocutorId, root.isConference]

        onSourceChanged: watchInterlocutorStatus(root.interlocutorId, root.isConference)
    }

    size: 20
    status: cubit.state.status
}

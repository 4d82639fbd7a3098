import QtQuick

import Orvo.Ui

// The avatar of a user or a group conversation, kept up to date.
ClippedPicture {
    id: root

    required property string interlocutorId
    property bool isConference: false

    readonly property UserAvatarCubit cubit: UserAvatarCubit {
        readonly property var source: [root.interlocutorId, root.isConference]

        onSourceChanged: loadInterlocutorAvatar(root.interlocutorId, root.isConference)
    }

    displayName: cubit.state.displayName
    version: cubit.state.version
    pictureData: cubit.state.pictureData
    address: {
        if (size <= UserAvatarSize.big)
            return cubit.state.smallAddress;
        return size <= UserAvatarSize.large ? cubit.state.bigAddress : cubit.state.largeAddress;
    }
}

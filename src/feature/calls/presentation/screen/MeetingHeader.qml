import QtQuick
import QtQuick.Layouts

import Orvo.Calls
import Orvo.Ui

// The name of the other user or, in a group's call, the names of the first participants.
RowLayout {
    id: root

    required property interlocutor interlocutor
    required property meetingGridState call

    readonly property bool isGroup: interlocutor.isConference

    spacing: isGroup ? 12 : 16

    UserStatusIcon {
        visible: !root.isGroup
        interlocutorId: root.interlocutor.id
    }

    ConferenceStatusIcon {
        visible: root.isGroup
        size: 20
    }

    AppText {
        readonly property UserAvatarCubit contact: UserAvatarCubit {
            readonly property interlocutor source: root.interlocutor

            onSourceChanged: loadInterlocutorAvatar(source.id, source.isConference)
        }

        text: root.isGroup ? root.call.names : contact.state.displayName || root.interlocutor.id
        style: AppTextStyles.bold16
        maximumLineCount: 1
        elide: Text.ElideRight
        Layout.fillWidth: true
        Layout.maximumWidth: Math.min(Math.ceil(implicitWidth), root.isGroup ? 480 : Number.POSITIVE_INFINITY)
        Accessible.role: Accessible.Heading
    }

    AppText {
        visible: root.isGroup
        text: "(" + root.call.peopleCount + ")"
        style: AppTextStyles.regular16.withColor(AppTheme.darkGrey)
        Layout.leftMargin: -6
    }
}

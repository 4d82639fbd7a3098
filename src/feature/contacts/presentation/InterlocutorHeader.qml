import QtQuick
import QtQuick.Layouts

import Orvo.Contacts
import Orvo.Ui

// The common part of the chat headers: data about the person or group conversation.
ColumnLayout {
    id: root

    required property interlocutor interlocutor

    property ContactRelationCubit relation: ContactRelationCubit {
        onRemovalFailed: AppNavigator.pushRequested("showMeetingErrorDialog", {
            title: qsTr("Remove Conversation"),
            message: qsTr("Something went wrong, try again.")
        })
    }
    property ConferenceInfoCubit members: ConferenceInfoCubit {}
    property UserAvatarCubit names: UserAvatarCubit {}

    readonly property string title: names.state.displayName || interlocutor.id

    function openProfile() {
        AppNavigator.pushWithValuesRequested("userProfile", {
            id: interlocutor.id,
            type: interlocutor.type
        }, undefined);
    }

    spacing: 8
    onInterlocutorChanged: {
        relation.setInterlocutor(interlocutor);
        names.loadInterlocutorAvatar(interlocutor.id, interlocutor.isConference);
        if (interlocutor.isConference)
            members.start(interlocutor.id);
    }
}

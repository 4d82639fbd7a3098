import QtQuick

import Orvo.Calls
import Orvo.Ui

// Joins the running call of a chat, or returns to it.
ChatHeaderButton {
    id: root

    required property interlocutor interlocutor

    property ConversationCallCubit call: ConversationCallCubit {}
    property StartCallCubit cubit: StartCallCubit {
        onFailed: AppNavigator.pushRequested("showMeetingErrorDialog", {
            message: qsTr("Failed to open call, it may have already ended."),
            title: qsTr("Open call")
        })
    }

    function openMeetingPage() {
        AppNavigator.chatDialogRequested("videoConference", interlocutor, undefined);
    }

    visible: call.isInThisCall || call.isCallAvailable
    text: call.isInThisCall ? qsTr("Back to Call") : qsTr("Call in Progress")
    loading: cubit.state
    action: () => call.isInThisCall ? openMeetingPage() : cubit.joinCallFromBanner(interlocutor)
    onInterlocutorChanged: call.watchConversationCall(interlocutor)
}

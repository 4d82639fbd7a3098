import QtQuick

import Orvo.Calls
import Orvo.Ui

// Leads from a chat into its call.
BackToCallButton {
    id: root

    required property var interlocutor

    property ConversationCallCubit call: ConversationCallCubit {}
    property StartCallCubit cubit: StartCallCubit {
        onFailed: AppNavigator.pushRequested("showMeetingErrorDialog", [qsTr("Failed to open call, it may have already ended."), qsTr("Open call")])
    }

    visible: call.isInThisCall || call.isCallAvailable
    text: call.isInThisCall ? qsTr("Back to Call") : qsTr("Call in Progress")
    loading: cubit.state
    action: () => call.isInThisCall ? openMeetingPage(interlocutor) : cubit.joinCallFromBanner(interlocutor)
    onInterlocutorChanged: call.watchConversationCall(interlocutor)
}

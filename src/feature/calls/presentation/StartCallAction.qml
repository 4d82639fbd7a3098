import QtQuick

import Orvo.Calls
import Orvo.Ui

// The composer's button for a call with whom the chat is.
CallToggleButton {
    id: root

    required property var interlocutor

    property ConversationCallCubit call: ConversationCallCubit {}
    property ChatCallCubit cubit: ChatCallCubit {
        onFailed: AppNavigator.pushRequested("showMeetingErrorDialog", [qsTr("Failed to start call."), qsTr("Start call")])
    }

    visible: call.isStartOffered || cubit.state
    text: qsTr("Call")
    busy: cubit.state
    action: () => cubit.startMeetingFromAction(interlocutor)
    onInterlocutorChanged: call.watchConversationCall(interlocutor)
}

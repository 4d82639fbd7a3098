import QtQuick

import Orvo.Calls
import Orvo.Ui

// The composer's button for a call with whom the chat is. On phones it also ends that call.
CallToggleButton {
    id: root

    required property var interlocutor

    property ConversationCallCubit call: ConversationCallCubit {}
    property ChatCallCubit cubit: ChatCallCubit {
        onFailed: AppNavigator.pushRequested("showMeetingErrorDialog", {
            message: qsTr("Failed to start call."),
            title: qsTr("Start call")
        })
    }

    readonly property bool endsCall: AppTheme.isMobilePlatform && call.isInThisCall

    visible: call.isStartOffered || cubit.state || endsCall
    isStart: !endsCall
    // During a call its place stays empty: who clicks twice shall not hit the next button.
    implicitWidth: call.canBeCalled || cubit.state ? 40 : 0
    isToggle: true
    text: endsCall ? qsTr("Leave call") : qsTr("Call")
    busy: cubit.state
    action: () => endsCall ? cubit.leaveMeeting() : cubit.startMeetingFromAction(interlocutor)
    onInterlocutorChanged: call.watchConversationCall(interlocutor)
}

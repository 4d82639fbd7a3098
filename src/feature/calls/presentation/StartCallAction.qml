import QtQuick

import Orvo.Calls
import Orvo.Ui

// The composer's button that starts a call with the chat's interlocutor. On phones it also ends it.
CallToggleButton {
    id: root

    required property interlocutor interlocutor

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
    // Keeps its width during a call, so that a double click doesn't hit the button beside it.
    implicitWidth: call.canBeCalled || cubit.state ? 40 : 0
    isToggle: true
    text: endsCall ? qsTr("Leave call") : qsTr("Call")
    busy: cubit.state
    action: () => endsCall ? cubit.leaveMeeting() : cubit.startMeetingFromAction(interlocutor)
    onInterlocutorChanged: call.watchConversationCall(interlocutor)
}

import QtQuick

import Orvo.Calls
import Orvo.Ui

// The composer's button for a call with whom the chat is.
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

    visible: call.isStartOffered || cubit.state
    // During a call its place stays empty: who clicks twice shall not hit the next button.
    implicitWidth: call.canBeCalled || cubit.state ? 40 : 0
    text: qsTr("Call")
    busy: cubit.state
    focusPolicy: Qt.TabFocus // a click leaves the keyboard in the text field
    action: () => cubit.startMeetingFromAction(interlocutor)
    onInterlocutorChanged: call.watchConversationCall(interlocutor)
}

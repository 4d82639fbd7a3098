import QtQuick

import Orvo.Calls
import Orvo.Ui

// The way back to the call from everywhere else.
BackToCallButton {
    property MeetingCubit meeting: MeetingCubit {}

    visible: meeting.state.isActive
    text: qsTr("Back to Call")
    action: () => openMeetingPage(meeting.state.interlocutor)
}

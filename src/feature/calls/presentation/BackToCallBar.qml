import QtQuick

import Orvo.Calls
import Orvo.Ui

// The way back to the call from everywhere else.
BackToCallButton {
    property OngoingCallBannerCubit meeting: OngoingCallBannerCubit {}

    visible: meeting.state.isActive
    text: qsTr("Back to Call")
    action: () => openMeetingPage(meeting.state.interlocutor)
}

import QtQuick

import Orvo.Calls
import Orvo.Ui

// Opens the call screen whenever the user has joined a call.
Item {
    property MeetingNavigationCubit cubit: MeetingNavigationCubit {
        onMeetingOpened: screenLocation => AppNavigator.goRequested(screenLocation, undefined)
    }
}

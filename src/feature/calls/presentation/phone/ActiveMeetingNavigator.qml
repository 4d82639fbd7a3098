import QtQuick

import Orvo.Calls
import Orvo.Ui

// Opens the call screen for each call that the user comes into.
Item {
    property MeetingNavigationCubit cubit: MeetingNavigationCubit {
        onMeetingOpened: screenLocation => AppNavigator.goRequested(screenLocation, undefined)
    }
}

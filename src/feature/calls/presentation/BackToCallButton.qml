import QtQuick

import Orvo.Ui

// A green bar that leads to a call.
PrimaryButton {
    function openMeetingPage(interlocutor: var) {
        AppNavigator.pushWithValuesRequested("videoConference", {
            id: interlocutor.id,
            type: interlocutor.isConference ? "2" : "1"
        }, undefined);
    }

    variant: AppTheme.successButton
    small: true
    leadingIcon: IconAssets.call_start
}

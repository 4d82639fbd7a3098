import QtQuick

import Orvo.Calls
import Orvo.Ui

// A button above the conversation list that returns to the call. Without a call it takes no space.
Item {
    id: root

    property OngoingCallBannerCubit meeting: OngoingCallBannerCubit {}

    implicitHeight: button.visible ? button.implicitHeight + 16 : 0

    ChatHeaderButton {
        id: button

        anchors.fill: parent
        anchors.topMargin: 16
        anchors.leftMargin: 24
        anchors.rightMargin: 24
        visible: root.meeting.state.isActive
        text: qsTr("Back to Call")
        action: () => AppNavigator.goRequested(root.meeting.state.screenLocation, undefined)
    }
}

import QtQuick

import Orvo.Calls
import Orvo.Ui

// The way back to the call, above the conversation list. Without a call it takes no room.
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

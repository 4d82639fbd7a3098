import QtQuick
import QtQuick.Layouts

import Orvo.Calls
import Orvo.Ui

// The controls of a call: a button that hangs up, the duration, and the user's devices.
ColumnLayout {
    id: root

    property alias fullPage: controls.fullPage
    property alias zoomAction: controls.zoomAction

    property OngoingCallBannerCubit call: OngoingCallBannerCubit {}

    spacing: 16

    CallFailureNotice {
        state: controls.cubit.state
        Layout.fillWidth: true
        Layout.maximumWidth: Math.ceil(implicitWidth)
    }

    RowLayout {
        spacing: 8

        CallToggleButton {
            text: qsTr("Hang up")
            isStart: false
            action: () => root.call.leaveMeeting()
        }

        CallClock {
            start: root.call.state.startedAt
        }

        CallControlBar {
            id: controls

            Layout.leftMargin: 8
        }
    }
}

pragma ComponentBehavior: Bound

import QtQuick

import Orvo.Calls
import Orvo.Ui

// Shows the current call below the open page. Slides in and out.
LazyView {
    id: root

    property OngoingCallBannerCubit call: OngoingCallBannerCubit {}
    readonly property bool isOpen: call.state.isActive

    property real openness: isOpen ? 1 : 0

    active: openness > 0
    implicitHeight: item ? item.implicitHeight * openness : 0
    clip: openness < 1

    Behavior on openness {
        NumberAnimation {
            duration: 250
            easing.type: Easing.OutCubic
        }
    }

    view: OngoingCallSummary {
        call: root.call
    }
}

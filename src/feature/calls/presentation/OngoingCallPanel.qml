pragma ComponentBehavior: Bound

import QtQuick

import Orvo.Calls
import Orvo.Ui

// Shows the current call at the bottom of the window, below the open page. Slides in and out.
LazyView {
    id: root

    property OngoingCallBannerCubit call: OngoingCallBannerCubit {}

    property real openness: call.state.isActive ? 1 : 0

    active: openness > 0
    implicitHeight: item ? item.implicitHeight * openness : 0
    clip: openness < 1

    Behavior on openness {
        NumberAnimation {
            duration: 250
            easing.type: Easing.OutCubic
        }
    }

    view: Component {
        AnimatedEdgeShadow {
            active: true
            shadow: AppTheme.raisedShadowUp

            OngoingCallSummary {
                call: root.call
            }
        }
    }
}

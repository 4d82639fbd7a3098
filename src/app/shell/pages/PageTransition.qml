import QtQuick

import Orvo.Router

// Holds a page. One that comes into view takes the keyboard, and may grow a little and fade in. The
// first one takes the place of the logo at once.
FocusScope {
    id: root

    property bool isShown: true
    property bool isFading: true

    function enter() {
        if (!isShown)
            return;
        forceActiveFocus();
        if (isFading && !AppRouter.state.isFirstPage)
            entry.restart();
    }

    visible: isShown
    onIsShownChanged: enter()
    Component.onCompleted: enter()

    SequentialAnimation {
        id: entry

        PropertyAction {
            target: root
            property: "opacity"
            value: 0
        }
        PropertyAction {
            target: root
            property: "scale"
            value: 0.92
        }
        PauseAnimation {
            duration: 90
        }
        ParallelAnimation {
            NumberAnimation {
                target: root
                property: "opacity"
                to: 1
                duration: 210
                easing.type: Easing.BezierSpline
                easing.bezierCurve: [0, 0, 0.2, 1, 1, 1]
            }
            NumberAnimation {
                target: root
                property: "scale"
                to: 1
                duration: 210
                easing.type: Easing.BezierSpline
                easing.bezierCurve: [0, 0, 0.2, 1, 1, 1]
            }
        }
    }
}

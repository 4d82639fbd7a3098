import QtQuick

import Orvo.Router
import Orvo.Ui

// Holds a page. One that comes into view takes the keyboard, and may grow a little and fade in once
// the former one has faded out. The first one takes the place of the logo at once.
FocusScope {
    id: root

    property bool isShown: true
    property bool isFading: true

    function enter() {
        if (!isShown)
            return;
        forceActiveFocus();
        if (!AppTheme.isMobilePlatform) // it might call the on-screen keyboard
            FirstControl.takeFocus(root);
        exit.stop();
        opacity = 1;
        if (isFading && !AppRouter.state.isFirstPage)
            entry.restart();
    }

    function leave() {
        entry.complete();
        if (AppRouter.state.isLeaving)
            exit.restart();
    }

    visible: isShown || exit.running
    enabled: !exit.running
    onIsShownChanged: isShown ? enter() : leave()
    Component.onCompleted: enter()

    NumberAnimation {
        id: exit

        target: root
        property: "opacity"
        to: 0
        duration: 90
        easing.type: Easing.BezierSpline
        easing.bezierCurve: [0.4, 0, 1, 1, 1, 1]
    }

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

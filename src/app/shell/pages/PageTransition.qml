import QtQuick

import Orvo.Router
import Orvo.Ui

// Contains a page. When the page becomes visible, it takes the focus and may fade in after the
// previous page has faded out. The first page replaces the logo at once.
FocusScope {
    id: root

    property bool isShown: true
    property bool isFading: true

    function enter() {
        if (!isShown)
            return;
        forceActiveFocus();
        if (!AppTheme.isMobilePlatform) // on phones it might open the on-screen keyboard
            FirstControl.takeFocus(root);
        exit.stop();
        opacity = 1;
        if (isFading && !AppRouter.state.isFirstPage)
            entry.restart();
    }

    function leave() {
        entry.complete();
        if (AppRouter.state.isFadingOut)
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

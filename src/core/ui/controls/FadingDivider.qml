import QtQuick

import Orvo.Ui

// A separating line. It still takes up its space while it is hidden.
Rectangle {
    id: root

    property bool shown: true
    property int duration: 150

    implicitHeight: 1
    color: AppTheme.greyBorder
    opacity: shown ? 1 : 0

    Behavior on opacity {
        NumberAnimation {
            duration: root.duration
        }
    }
}

import QtQuick

import Orvo.Shell

// The area of one signed-in user on a desktop.
FocusScope {
    NavigationBarShell {
        anchors.fill: parent
        focus: true
    }

    SessionDialogs {
        anchors.fill: parent
    }
}

import QtQuick

import Orvo.Shell

// The views of the signed-in user on a desktop.
FocusScope {
    NavigationBarShell {
        anchors.fill: parent
        focus: true
    }

    SessionDialogs {
        anchors.fill: parent
    }
}

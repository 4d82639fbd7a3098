import QtQuick

import Orvo.Shell

// The area of one signed-in user. What follows the session lives here and ends with it.
FocusScope {
    id: root

    property SessionEventsCubit sessionEvents: SessionEventsCubit {}

    Component.onCompleted: sessionEvents.wireSessionEventHandlers()

    NavigationBarShell {
        anchors.fill: parent
        focus: true
    }
}

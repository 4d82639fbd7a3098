import QtQuick

import Orvo.Shell

// For links to somebody who can't exist.
PageFallback {
    text: qsTr("Invalid QV number")
}

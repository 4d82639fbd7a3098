import QtQuick

import Orvo.Shell

// Shown for links to a QV number that can't exist.
PageFallback {
    text: qsTr("Invalid QV number")
}

import QtQuick

import Orvo.Shell

// For dialogs that miss what they need.
UpcomingDialog {
    title: qsTr("This can't be shown.")
}

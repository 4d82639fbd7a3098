import QtQuick

import Orvo.Ui

// Closes the page or dialog that it stands on.
TapTargetIconButton {
    id: root

    text: qsTr("Back")
    icon: IconAssets.chevron_arrow_left_medium
    action: () => AppNavigator.leaveRequested(root)
}

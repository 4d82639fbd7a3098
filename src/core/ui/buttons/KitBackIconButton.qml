import QtQuick

import Orvo.Ui

// An icon button that closes the page or dialog that contains it.
TapTargetIconButton {
    id: root

    text: qsTr("Back")
    icon: IconAssets.chevron_arrow_left_medium
    action: () => AppNavigator.leaveRequested(root)
}

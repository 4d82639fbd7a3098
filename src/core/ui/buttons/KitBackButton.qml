import QtQuick

import Orvo.Ui

// A "Back" link. By default it closes the page or dialog that contains it.
AnimatedLinkText {
    id: root

    text: qsTr("Back")
    style: AppTextStyles.regular14.withColor(AppTheme.darkGrey)
    action: () => AppNavigator.leaveRequested(root)
    leading: SvgIcon {
        icon: IconAssets.chevron_arrow_left_medium
        size: 20
        tint: AppTheme.darkGrey
    }
}

import QtQuick

import Orvo.Ui

// The sign-in page is often below this one, as it was left; a link from outside comes without it.
AnimatedLinkText {
    text: qsTr("Back to Login")
    style: AppTextStyles.regular14.withColor(AppTheme.darkGrey)
    action: () => AppNavigator.goRequested("/sign-in", undefined)
    leading: SvgIcon {
        icon: IconAssets.chevron_arrow_left_medium
        tint: AppTheme.darkGrey
    }
}

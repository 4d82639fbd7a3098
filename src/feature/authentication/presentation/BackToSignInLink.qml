import QtQuick

import Orvo.Ui

// Uses goRequested(), because a page that was opened by an external link has no sign-in page below
// it.
AnimatedLinkText {
    text: qsTr("Back to Login")
    style: AppTextStyles.regular14.withColor(AppTheme.darkGrey)
    action: () => AppNavigator.goRequested("/sign-in", undefined)
    leading: SvgIcon {
        icon: IconAssets.chevron_arrow_left_medium
        tint: AppTheme.darkGrey
    }
}

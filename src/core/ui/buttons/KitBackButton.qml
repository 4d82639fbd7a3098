import QtQuick

import Orvo.Ui

// A link back. Without an action of its own it closes the page or dialog that it stands on.
AnimatedLinkText {
    id: root

    property var action: null

    text: qsTr("Back")
    style: AppTextStyles.regular14.withColor(AppTheme.darkGrey)
    tapAction: action ?? (() => AppNavigator.closeRequested())
    leading: SvgIcon {
        icon: IconAssets.chevron_arrow_left_medium
        size: 20
        tint: AppTheme.darkGrey
    }
}

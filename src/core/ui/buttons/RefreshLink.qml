import QtQuick

import Orvo.Ui

// Offers to load again what failed to load.
AnimatedLinkText {
    text: qsTr("Refresh")
    style: AppTheme.errorView.linkStyle
    leading: SvgIcon {
        icon: IconAssets.refresh
        tint: AppTheme.red
    }
}

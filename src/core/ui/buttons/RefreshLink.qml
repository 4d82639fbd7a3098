import QtQuick

import Orvo.Ui

// Offers to load again what failed to load.
AnimatedLinkText {
    property var action: null

    text: qsTr("Refresh")
    style: AppTheme.errorView.linkStyle
    tapAction: action
    leading: SvgIcon {
        icon: IconAssets.refresh
        tint: AppTheme.red
    }
}

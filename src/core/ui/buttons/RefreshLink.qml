import QtQuick

import Orvo.Ui

// A link to repeat a failed request.
AnimatedLinkText {
    text: qsTr("Refresh")
    style: AppTheme.errorView.linkStyle
    leading: SvgIcon {
        icon: IconAssets.refresh
        tint: AppTheme.red
    }
}

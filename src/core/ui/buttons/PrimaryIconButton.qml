import QtQuick

import Orvo.Ui

// The search button.
KitFlatButton {
    id: root

    text: qsTr("Search")
    style: AppTheme.primaryButton.small
    padding: 12

    contentItem: SvgIcon {
        icon: IconAssets.search
        tint: root.enabled ? AppTheme.textDark : AppTheme.loadingFill
    }
}

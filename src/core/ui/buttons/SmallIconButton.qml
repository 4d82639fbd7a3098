import QtQuick

import Orvo.Ui

// The round yellow button.
KitFlatButton {
    id: root

    property string icon: IconAssets.chevron_arrow_down_small

    style: AppTheme.smallIconButton
    implicitWidth: 36
    implicitHeight: 36
    padding: 8

    contentItem: ThemedSvgIcon {
        icon: root.icon
        size: 20
    }
}

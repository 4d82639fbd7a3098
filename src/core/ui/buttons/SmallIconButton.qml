import QtQuick

import Orvo.Ui

// A small round yellow button with an icon.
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

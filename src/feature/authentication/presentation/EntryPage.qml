import QtQuick

import Orvo.Ui

// What stands in the window until it is known who is there.
Rectangle {
    color: AppTheme.greyBackground

    SvgIcon {
        anchors.centerIn: parent
        icon: IconAssets.orvo_logo
        size: 64
        Accessible.role: Accessible.Graphic
        Accessible.name: "Orvo"
    }
}

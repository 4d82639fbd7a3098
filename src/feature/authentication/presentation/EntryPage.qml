import QtQuick

import Orvo.Ui

// Shown until it is known whether a user is signed in.
Rectangle {
    color: AppTheme.greyBackground

    SvgIcon {
        anchors.centerIn: parent
        icon: IconAssets.orvo_logo
        size: 64
        Accessible.role: Accessible.Heading
        Accessible.name: "Orvo"
    }
}

import QtQuick

import Orvo.Ui

// Turns while something is on its way, in the colour of its surroundings.
ThemedSvgIcon {
    icon: IconAssets.loader

    Accessible.role: Accessible.Animation
    Accessible.name: qsTr("Loading")

    RotationAnimation on rotation {
        from: 0
        to: 360
        duration: 1000
        loops: Animation.Infinite
    }
}

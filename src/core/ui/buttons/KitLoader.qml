import QtQuick

import Orvo.Ui

// Turns while something is on its way, in the colour of its surroundings.
ThemedSvgIcon {
    id: root

    icon: IconAssets.loader

    Accessible.role: Accessible.Animation
    Accessible.name: qsTr("Loading")

    RotationAnimation on rotation {
        running: root.visible
        from: 0
        to: 360
        duration: 1000
        loops: Animation.Infinite
    }
}

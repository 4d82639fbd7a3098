import QtQuick

import Orvo.Ui

// A loading spinner in the colour of the surrounding text.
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

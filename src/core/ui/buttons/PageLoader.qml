import QtQuick

import Orvo.Ui

// A centred spinner for a page that is loading.
Item {
    id: root

    property int delay: 0 // milliseconds before it appears, so that quick pages show none

    implicitWidth: 32
    implicitHeight: 32
    opacity: delay === 0 ? 1 : 0

    Timer {
        running: root.visible && root.delay > 0
        interval: root.delay
        onTriggered: root.opacity = 1
    }

    KitLoader {
        anchors.centerIn: parent
        size: 32
        tint: AppTheme.brandYellow
    }
}

import QtQuick

import Orvo.Ui

// In the middle of a page that is on its way.
Item {
    id: root

    property int patience: 0 // what mostly comes sooner shows no loader

    implicitWidth: 32
    implicitHeight: 32
    opacity: patience === 0 ? 1 : 0

    Timer {
        running: root.visible && root.patience > 0
        interval: root.patience
        onTriggered: root.opacity = 1
    }

    KitLoader {
        anchors.centerIn: parent
        size: 32
        tint: AppTheme.brandYellow
    }
}

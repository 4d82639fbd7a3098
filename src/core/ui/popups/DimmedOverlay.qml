import QtQuick

import Orvo.Ui

// Darkens its content while something is going on, and says so.
ContentBox {
    id: root

    property bool dimmed: false

    data: Rectangle {
        anchors.fill: parent
        z: 1
        visible: root.dimmed
        color: "#80000000"

        KitLoader {
            anchors.centerIn: parent
            size: 48
            tint: AppTheme.brandYellow
        }
    }
}

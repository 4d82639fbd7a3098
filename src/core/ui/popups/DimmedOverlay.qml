import QtQuick

import Orvo.Ui

// Dims its content and shows a spinner while `dimmed` is true.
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

import QtQuick

import Orvo.Ui

// In the middle of a page that is on its way.
Item {
    implicitWidth: 32
    implicitHeight: 32

    KitLoader {
        anchors.centerIn: parent
        size: 32
        tint: AppTheme.brandYellow
    }
}

import QtQuick

import Orvo.Ui

// The frame of a page: its header, its content and the colour behind both.
PageHeader {
    id: root

    property color backgroundColor: AppTheme.isMobilePlatform ? AppTheme.white : AppTheme.greyBackground

    headerColor: backgroundColor

    data: Rectangle {
        anchors.fill: parent
        z: -1
        color: root.backgroundColor
    }
}

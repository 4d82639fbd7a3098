import QtQuick
import QtQuick.Window

import Orvo.Gallery
import Orvo.Ui

Window {
    visible: true
    width: 1280
    height: 720
    title: "Orvo"

    TapOutsideToUnfocus {
        anchors.fill: parent

        DesignSystemPage {
            anchors.fill: parent
        }
    }
}

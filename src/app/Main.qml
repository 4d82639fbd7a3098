import QtQuick

import Orvo.Ui

Window {
    visible: true
    width: 1280
    height: 720
    title: "Orvo"

    AppText {
        anchors.centerIn: parent
        text: "Orvo"
    }
}

import QtQuick
import QtQuick.Window

import Orvo.Ui

Window {
    id: root

    required property string reason

    visible: true
    width: 480
    height: 200
    title: "Orvo"

    AppText {
        anchors.fill: parent
        anchors.margins: 24
        text: root.reason
        wrapMode: Text.Wrap
        verticalAlignment: Text.AlignVCenter
    }
}

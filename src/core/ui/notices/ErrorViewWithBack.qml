import QtQuick
import QtQuick.Layouts

import Orvo.Ui

ColumnLayout {
    id: root

    property var back: null

    spacing: 8

    AppText {
        Layout.fillWidth: true
        style: AppTheme.errorView.textStyle
        text: qsTr("Something went wrong, try again.")
        horizontalAlignment: Text.AlignHCenter
        wrapMode: Text.Wrap
    }

    AnimatedLinkText {
        Layout.alignment: Qt.AlignHCenter
        style: AppTheme.errorView.linkStyle
        text: qsTr("Back")
        action: root.back
    }
}

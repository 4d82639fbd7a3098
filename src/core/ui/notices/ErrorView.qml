import QtQuick
import QtQuick.Layouts

import Orvo.Ui

// Replaces content that couldn't be loaded, with a link to try again.
ColumnLayout {
    id: root

    property bool loading: false
    property var refresh: null

    spacing: 8

    AppText {
        Layout.fillWidth: true
        style: AppTheme.errorView.textStyle
        text: qsTr("Something went wrong, try again.")
        horizontalAlignment: Text.AlignHCenter
        wrapMode: Text.Wrap
    }

    Row {
        Layout.alignment: Qt.AlignHCenter
        spacing: 4

        SvgIcon {
            id: icon

            icon: IconAssets.refresh_big
            tint: AppTheme.errorView.iconColor

            RotationAnimation on rotation {
                running: root.loading
                from: 0
                to: 360
                duration: 1000
                loops: Animation.Infinite
                onRunningChanged: if (!running) icon.rotation = 0
            }
        }

        AnimatedLinkText {
            anchors.verticalCenter: parent.verticalCenter
            style: AppTheme.errorView.linkStyle
            text: qsTr("Refresh")
            action: root.loading ? null : root.refresh
        }
    }
}

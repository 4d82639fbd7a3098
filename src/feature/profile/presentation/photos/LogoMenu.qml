import QtQuick

import Orvo.Profile
import Orvo.Ui

// Covers the organization's logo. The camera icon appears while the pointer is over the logo.
PhotoMenu {
    id: root

    readonly property Timer holding: Timer {
        running: root.pressed
        interval: 1000
        onTriggered: {
            // Cancels the press, so that the release isn't a click.
            root.enabled = false;
            root.enabled = true;
            root.held();
        }
    }

    // The button was held down for a second.
    signal held

    isLogo: true
    offset: Qt.point(-width, 0)
    background: null

    Rectangle {
        implicitWidth: 48
        implicitHeight: 48
        radius: 24
        color: Qt.alpha(AppTheme.textDark, 0.6)
        opacity: root.hovered || root.isOpen || root.visualFocus ? 1 : 0

        Behavior on opacity {
            NumberAnimation {
                duration: 200
            }
        }

        SvgIcon {
            anchors.centerIn: parent
            icon: IconAssets.photo_camera_filled
            tint: AppTheme.white
        }

        FocusFrame {
            anchors.fill: parent
            visible: root.visualFocus
            radius: parent.radius
            distance: 0
        }
    }
}

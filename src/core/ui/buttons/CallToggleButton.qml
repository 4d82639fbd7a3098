import QtQuick

import Orvo.Ui

// A round button that starts a call (green) or ends it (red).
KitTapArea {
    id: root

    property bool isStart: true
    property real iconSize: 24
    property bool busy: false

    focusPolicy: Qt.TabFocus // a click must not take the focus from a text field
    padding: 8
    implicitWidth: 40
    implicitHeight: 40
    enabled: action !== null && !busy

    contentItem: Item {
        SvgIcon {
            anchors.centerIn: parent
            visible: !root.busy
            icon: root.isStart ? IconAssets.call_start : IconAssets.call_end
            size: root.iconSize
            tint: AppTheme.white
        }

        KitLoader {
            anchors.fill: parent
            visible: root.busy
            tint: AppTheme.loadingFill
        }
    }

    background: Rectangle {
        radius: width / 2
        color: {
            if (root.busy)
                return "#f3f3f4";
            if (root.isTouched)
                return root.isStart ? "#6dd8b2" : "#f18f92";
            return root.isStart ? AppTheme.green : AppTheme.red;
        }

        FocusFrame {
            anchors.fill: parent
            visible: root.visualFocus
            radius: parent.radius
        }
    }
}

import QtQuick
import QtQuick.Layouts

import Orvo.Ui

// A notice in the colours of its kind.
ContentBox {
    id: root

    property snackbarMessage message
    property bool isAnnounced: true // screen readers read it when it appears
    readonly property snackbarKindColors colors: {
        switch (message.kind) {
        case QVSnackbarMessageType.Success:
            return AppTheme.snackbar.success;
        case QVSnackbarMessageType.Error:
            return AppTheme.snackbar.error;
        default:
            return AppTheme.snackbar.info;
        }
    }

    horizontalPadding: 12
    verticalPadding: 8

    data: Announcement {
        text: root.isAnnounced ? root.message.text : ""
    }

    background: Rectangle {
        radius: 8
        color: root.colors.background
    }

    RowLayout {
        spacing: 8

        SvgIcon {
            Layout.alignment: Qt.AlignTop
            size: 20
            icon: root.message.icon
            tint: root.colors.textStyle.color
        }

        AppText {
            Layout.alignment: Qt.AlignTop
            Layout.fillWidth: true
            style: root.colors.textStyle
            text: root.message.text
            wrapMode: Text.Wrap
        }
    }
}

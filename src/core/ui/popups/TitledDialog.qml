import QtQuick
import QtQuick.Layouts

import Orvo.Ui

// A dialog with a title and a button that closes it.
DialogBox {
    id: root

    required property string title
    property string titleDetail // after the title, in grey
    property string subject // whom it is about, for screen readers
    property bool isAnnounced: false // so that they say it at once
    property var closeAction: () => AppNavigator.leaveRequested(root)
    property bool hasCloseButton: true

    // For when what had the keyboard goes.
    function focusCloseButton() {
        closeButton.forceActiveFocus();
    }

    implicitWidth: 438
    padding: AppTheme.dialogFrame.contentPadding.left

    Accessible.name: title.replace("\n", " ") + (subject && ", " + subject)

    data: Announcement {
        text: root.isAnnounced ? root.Accessible.name : ""
    }

    RowLayout {
        spacing: 8

        AppText {
            style: AppTheme.dialogFrame.titleStyle
            text: root.title
            wrapMode: Text.Wrap
            Layout.fillWidth: true
            Layout.maximumWidth: root.titleDetail === "" ? Number.POSITIVE_INFINITY : Math.ceil(implicitWidth)
        }

        AppText {
            visible: text !== ""
            style: AppTheme.isMobilePlatform ? AppTextStyles.phoneRegular16 : AppTextStyles.regular26
            color: AppTheme.darkGrey
            text: root.titleDetail
            Layout.fillWidth: true
        }

        TapTargetIconButton {
            id: closeButton

            visible: root.hasCloseButton
            icon: IconAssets.close_big
            text: qsTr("Close")
            isToggle: true // the next dialog may be in its place
            action: root.closeAction
            Layout.alignment: Qt.AlignTop
            Layout.margins: -padding // the icon stands in line, not the finger's room around it
            Layout.topMargin: (AppTheme.dialogFrame.titleStyle.lineHeight - size) / 2 - padding // with the first line
        }
    }
}

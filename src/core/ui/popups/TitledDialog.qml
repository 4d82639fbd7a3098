import QtQuick
import QtQuick.Layouts

import Orvo.Ui

// A dialog with a title and a close button.
DialogBox {
    id: root

    required property string title
    property string titleDetail // after the title, in grey
    property string subject // the person or group that the dialog is about, for screen readers
    property bool isAnnounced: false // screen readers read the title when the dialog opens
    property var closeAction: () => AppNavigator.leaveRequested(root)
    property bool hasCloseButton: true

    // Call this when the focused control disappears.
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
            isToggle: true // a double click must not close the next dialog, too
            action: root.closeAction
            Layout.alignment: Qt.AlignTop
            Layout.margins: -padding // aligns the icon, not the touch area around it
            Layout.topMargin: (AppTheme.dialogFrame.titleStyle.lineHeight - size) / 2 - padding // with the first line
        }
    }
}

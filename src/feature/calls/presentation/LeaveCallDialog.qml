import QtQuick
import QtQuick.Layouts

import Orvo.Calls
import Orvo.Ui

// Asks before the user leaves the call.
TitledDialog {
    id: root

    required property string contactName
    required property int participantsCount
    required property string dialogDescription

    property OngoingCallBannerCubit call: OngoingCallBannerCubit {}
    readonly property bool isOver: !call.state.isActive

    onIsOverChanged: {
        if (isOver)
            AppNavigator.closeRequested(root);
    }

    implicitWidth: 672
    title: qsTr("Leave ongoing call")

    ColumnLayout {
        spacing: 8

        AppText {
            style: AppTheme.dialogTexts.bodyStyle
            text: root.dialogDescription
            wrapMode: Text.Wrap
            Layout.fillWidth: true
        }

        RowLayout {
            spacing: 0

            AppText {
                style: AppTextStyles.bold18
                text: root.contactName
                maximumLineCount: 1
                elide: Text.ElideRight
                Layout.fillWidth: true
                Layout.maximumWidth: Math.ceil(implicitWidth)
            }

            AppText {
                visible: root.participantsCount > 1
                style: AppTextStyles.regular18.withColor(AppTheme.darkGrey)
                text: " (" + root.participantsCount + ") "
            }

            AppText {
                style: AppTextStyles.bold18
                text: "?"
            }
        }
    }

    PrimaryButton {
        focus: true
        text: qsTr("Yes, leave")
        variant: AppTheme.dangerButton
        action: () => root.call.leaveMeeting()
        Layout.fillWidth: true
    }
}

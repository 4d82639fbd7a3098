import QtQuick
import QtQuick.Layouts

import Orvo.Ui

// One thing that is known of a person. What isn't known takes no room.
CopiedFeedback {
    id: root

    required property string label
    required property string shown
    property bool isUnderlined: false
    property var action: null

    visible: shown !== ""
    value: () => shown
    Layout.fillWidth: true

    RowLayout {
        spacing: 4

        AppText {
            style: AppTextStyles.regular14
            color: AppTheme.darkGrey
            text: root.label
            Layout.alignment: Qt.AlignTop
        }

        AppText {
            visible: !root.isUnderlined
            style: AppTextStyles.regular14
            text: root.shown
            wrapMode: Text.Wrap
            Layout.fillWidth: true
        }

        AnimatedLinkText {
            visible: root.isUnderlined
            text: root.shown
            action: root.action
            Layout.fillWidth: true
        }
    }
}

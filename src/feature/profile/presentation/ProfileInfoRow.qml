import QtQuick
import QtQuick.Layouts

import Orvo.Ui

// One thing that is known of the user, which can be copied. What isn't known keeps its place.
CopiedFeedback {
    id: root

    required property string label
    required property string shown

    value: () => shown
    canCopy: shown !== ""
    isRow: true
    Layout.fillWidth: true

    ColumnLayout {
        spacing: 16

        RowLayout {
            spacing: 4

            AppText {
                style: AppTextStyles.regular14.withColor(AppTheme.darkGrey)
                text: root.label
                Layout.alignment: Qt.AlignTop
            }

            AppText {
                style: AppTextStyles.regular14
                text: root.shown
                wrapMode: Text.Wrap
                Layout.fillWidth: true
            }
        }

        FadingDivider {
            visible: AppTheme.isMobilePlatform
            Layout.fillWidth: true
        }
    }
}

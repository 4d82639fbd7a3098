import QtQuick
import QtQuick.Layouts

import Orvo.Ui

// A tile with a fact about the user, such as the position in the company.
CopiedFeedback {
    id: root

    required property string label
    required property string shown

    value: () => shown
    what: label + " " + shown

    ContentBox {
        horizontalPadding: 8
        verticalPadding: 4

        background: Rectangle {
            radius: 15
            color: AppTheme.greyBackground
        }

        RowLayout {
            spacing: 4

            AppText {
                style: (AppTheme.isMobilePlatform ? AppTextStyles.semiBold12 : AppTextStyles.regular12).withColor(AppTheme.chipText)
                text: root.label
                maximumLineCount: 2
            }

            AppText {
                style: (AppTheme.isMobilePlatform ? AppTextStyles.bold12 : AppTextStyles.semiBold12).withColor(AppTheme.chipText)
                text: root.shown
                wrapMode: Text.Wrap
                maximumLineCount: 2
                elide: Text.ElideRight
                Layout.fillWidth: true
                Layout.maximumWidth: Math.ceil(implicitWidth)
            }
        }
    }
}

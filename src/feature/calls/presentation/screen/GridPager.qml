import QtQuick
import QtQuick.Layouts

import Orvo.Ui

// The number of the visible page, with buttons for the previous and the next one.
RowLayout {
    id: root

    required property int page
    required property int pageCount
    required property var previousAction
    required property var nextAction

    component PageButton: TapTargetIconButton {
        padding: (AppTheme.callPagination.controlSize - size) / 2
        tint: {
            if (!enabled)
                return AppTheme.disabledGrey;
            return hovered ? "#6dd8b2" : AppTheme.green;
        }
    }

    spacing: AppTheme.callPagination.spacing

    PageButton {
        text: qsTr("Previous page")
        icon: IconAssets.chevron_arrow_left_medium
        action: root.page > 1 ? root.previousAction : null
    }

    Row {
        Layout.preferredWidth: 56
        leftPadding: (width - current.width - total.width) / 2
        Accessible.role: Accessible.StaticText
        Accessible.name: current.text + total.text

        AppText {
            id: current

            text: root.page
            style: AppTextStyles.bold16
            Accessible.ignored: true
        }

        AppText {
            id: total

            text: "/" + root.pageCount
            style: AppTextStyles.regular16.withColor(AppTheme.darkGrey)
            Accessible.ignored: true
        }
    }

    PageButton {
        text: qsTr("Next page")
        icon: IconAssets.chevron_arrow_right_medium
        action: root.page < root.pageCount ? root.nextAction : null
    }
}

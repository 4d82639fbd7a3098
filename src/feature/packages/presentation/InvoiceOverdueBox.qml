import QtQuick
import QtQuick.Layouts

import Orvo.Packages
import Orvo.Ui

// Says how long the company's invoice has been overdue. Hidden while the package is paid.
ContentBox {
    id: root

    required property packageOverview overview

    readonly property int days: Math.abs(overview.daysToExpiration)
    readonly property string invoiceOverdueText: {
        const when = days === 0 ? qsTr("today") : qsTr("%n days ago", "", days);
        return qsTr("Your invoice was due %1. Free accounts until it is paid: %2.").arg(when).arg(overview.freeAccounts);
    }

    visible: overview.isExpired
    padding: 16

    background: Rectangle {
        radius: 12
        color: AppTheme.white
        border.width: 1
        border.color: AppTheme.red
    }

    RowLayout {
        spacing: 12

        SvgIcon {
            icon: IconAssets.error_info
            size: 16
            tint: AppTheme.red
        }

        AppText {
            style: AppTextStyles.regular14
            text: root.invoiceOverdueText
            wrapMode: Text.Wrap
            Layout.fillWidth: true
        }
    }
}

pragma ComponentBehavior: Bound

import QtQuick
import QtQuick.Layouts

import Orvo.Packages
import Orvo.Ui

// The price of a package for the chosen period. The view always has space for the monthly and for
// the yearly price, so that the page doesn't move when the period changes.
Item {
    id: root

    required property packagePlan plan
    required property int planType // a PackagePlanType
    required property string vatRate
    readonly property string text: {
        if (!plan.isPriced)
            return free.text;
        return (planType === PackagePlanType.Monthly ? monthly : yearly).text;
    }

    component Price: Column {
        id: lines

        required property planPrice price
        required property string period
        readonly property string text: amount.text + " " + period

        width: root.width
        spacing: 4

        RowLayout {
            width: parent.width
            spacing: 4

            AppText {
                id: amount

                style: AppTextStyles.bold26
                color: lines.price.isDiscounted ? AppTheme.red : AppTheme.textDark
                text: (lines.price.isDiscounted ? lines.price.netDiscounted : lines.price.net) + " zł"
                Layout.alignment: Qt.AlignBaseline
            }

            AppText {
                style: AppTextStyles.regular14
                color: lines.price.isDiscounted ? AppTheme.red : AppTheme.textDark
                text: lines.period
                wrapMode: Text.Wrap
                Layout.alignment: Qt.AlignBaseline
                Layout.fillWidth: true
            }
        }

        AppText {
            visible: lines.price.isDiscounted
            width: parent.width
            style: AppTextStyles.regular12.withColor(AppTheme.greyText)
            text: qsTr("Lowest price in 30 days: %1 PLN net + %2% VAT").arg(lines.price.netLowest).arg(root.vatRate)
            wrapMode: Text.Wrap
        }

        RowLayout {
            visible: lines.price.isDiscounted
            width: parent.width
            spacing: 4

            AppText {
                style: AppTextStyles.regular12.withColor("#7e798b")
                text: qsTr("Regular price: %1 PLN net + %2% VAT").arg(lines.price.net).arg(root.vatRate)
                wrapMode: Text.Wrap
                Layout.fillWidth: true
                Layout.maximumWidth: Math.ceil(implicitWidth)
            }

            AppText {
                style: AppTextStyles.regular12.withColor(AppTheme.red)
                text: "-" + lines.price.discountPercent + "%"
                Layout.fillWidth: true
            }
        }
    }

    implicitHeight: plan.isPriced ? Math.max(monthly.height, yearly.height) : free.implicitHeight

    AppText {
        id: free

        visible: !root.plan.isPriced
        style: AppTextStyles.bold26
        text: qsTr("Free")
    }

    Price {
        id: monthly

        visible: root.plan.isPriced && root.planType === PackagePlanType.Monthly
        price: root.plan.monthlyPrice
        period: qsTr("/ net month + %1% VAT").arg(root.vatRate)
    }

    Price {
        id: yearly

        visible: root.plan.isPriced && root.planType === PackagePlanType.Yearly
        price: root.plan.yearlyPrice
        period: qsTr("/ net year + %1% VAT").arg(root.vatRate)
    }
}

pragma ComponentBehavior: Bound

import QtQuick

import Orvo.Packages
import Orvo.Ui

// The company's package with its status and the invoice form, and below it the other packages.
ScrollArea {
    id: root

    required property PackagesCubit cubit

    readonly property packageOverview overview: cubit.state.overview
    readonly property int planType: cubit.state.planType
    readonly property string planOnItsWay: cubit.state.planOnItsWay

    padding: 24

    NumberAnimation {
        id: scrollToPackages

        target: root
        property: "contentY"
        to: Math.max(0, root.contentHeight - root.height)
        duration: 500
        easing.type: Easing.BezierSpline
        easing.bezierCurve: [0.42, 0, 0.58, 1, 1, 1]
    }

    content: Column {
        id: column

        spacing: 24

        InvoiceOverdueBox {
            width: parent.width
            overview: root.overview
        }

        Row {
            width: parent.width
            spacing: 24

            Repeater {
                model: root.cubit.currentPlan

                Item {
                    id: current

                    required property packagePlan item

                    width: card.width + 24
                    height: card.height

                    // A coloured bar that sticks out on both sides of the card.
                    Rectangle {
                        y: 29
                        width: parent.width
                        height: parent.height - 58
                        radius: 12
                        color: card.accent
                    }

                    PackageCard {
                        id: card

                        x: 12
                        item: current.item
                        planType: root.planType
                        vatRate: root.overview.vatRate
                        planOnItsWay: root.planOnItsWay
                        isActive: !root.overview.isExpired
                        isExpired: root.overview.isExpired
                        onBought: root.cubit.submitCompanyBillingForm(item)
                        onPeriodToggled: root.cubit.togglePlanType()
                    }
                }
            }

            Column {
                width: parent.width - x
                spacing: 12

                PackageStatusCard {
                    width: parent.width
                    overview: root.overview
                    onPackagesRequested: scrollToPackages.restart()
                }

                VatInvoiceCheckbox {
                    width: parent.width
                    cubit: root.cubit
                }
            }
        }

        AppText {
            topPadding: 12
            style: AppTextStyles.bold20
            text: qsTr("Other packages")
            Accessible.role: Accessible.Heading
        }

        PackageRow {
            width: parent.width
            cubit: root.cubit
            planType: root.planType
            vatRate: root.overview.vatRate
            planOnItsWay: root.planOnItsWay
        }
    }
}

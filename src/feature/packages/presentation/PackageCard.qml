pragma ComponentBehavior: Bound

import QtQuick
import QtQuick.Layouts

import Orvo.Packages
import Orvo.Ui

// A package with its price and benefits, and the button that buys it.
ContentBox {
    id: root

    required property packagePlan item
    required property int planType // a PackagePlanType, the same for all cards
    required property string vatRate
    required property string planOnItsWay // the id of the plan that is being bought; may be empty

    // At most one of these is true, and only for the company's own package.
    property bool isActive: false
    property bool isExpired: false

    readonly property bool isCurrent: isActive || isExpired
    readonly property color accent: isActive ? AppTheme.magenta : AppTheme.red
    readonly property bool isWaiting: planOnItsWay !== ""

    signal bought
    signal periodToggled

    component Benefit: Item {
        id: benefit

        required property string modelData

        width: parent?.width ?? 0
        implicitHeight: words.implicitHeight

        SvgIcon {
            y: 2
            icon: IconAssets.tick_small
            size: 16
        }

        TaggedText {
            id: words

            x: 28
            width: benefit.width - x
            style: AppTextStyles.regular14
            text: benefit.modelData
        }
    }

    implicitWidth: 432
    padding: 24

    background: Rectangle {
        radius: 12
        color: AppTheme.white
        border.width: 1
        border.color: root.isCurrent ? root.accent : AppTheme.borderGrey
    }

    ColumnLayout {
        spacing: 16

        RowLayout {
            spacing: 16

            AppText {
                style: AppTextStyles.bold20
                text: root.item.name
                wrapMode: Text.Wrap
                Accessible.role: Accessible.Heading
                Layout.fillWidth: true
            }

            Rectangle {
                visible: root.isCurrent
                implicitWidth: badge.implicitWidth + 24
                implicitHeight: badge.implicitHeight + 8
                radius: height / 2
                color: root.accent
                Layout.alignment: Qt.AlignTop

                AppText {
                    id: badge

                    anchors.centerIn: parent
                    style: AppTextStyles.semiBold12.withColor(AppTheme.white)
                    text: root.isActive ? qsTr("Active") : qsTr("Unpaid")
                }
            }
        }

        PackagePriceView {
            id: price

            plan: root.item
            planType: root.planType
            vatRate: root.vatRate
            Layout.fillWidth: true
        }

        Row {
            visible: root.item.isPriced
            spacing: 24

            Repeater {
                model: [[PackagePlanType.Monthly, qsTr("Monthly")], [PackagePlanType.Yearly, qsTr("Yearly (2 months free)")]]

                RadioRow {
                    required property var modelData

                    spacing: 8
                    label: modelData[1]
                    question: root.item.name
                    value: modelData[0]
                    groupValue: root.planType
                    action: root.isWaiting ? null : () => root.periodToggled()
                }
            }
        }

        Rectangle {
            implicitWidth: accounts.implicitWidth + 32
            implicitHeight: accounts.implicitHeight + 16
            radius: 8
            color: AppTheme.greyBackground
            Layout.topMargin: 16

            Row {
                id: accounts

                anchors.centerIn: parent
                spacing: 4

                AppText {
                    style: AppTextStyles.regular14
                    text: qsTr("Number of Accounts:")
                }

                AppText {
                    style: AppTextStyles.bold14
                    text: root.item.maxAccounts
                }
            }
        }

        Rectangle {
            implicitHeight: 1
            color: AppTheme.borderGrey
            Layout.fillWidth: true
            Layout.topMargin: 24
            Layout.bottomMargin: 24
        }

        Column {
            spacing: 12
            Layout.fillWidth: true

            Repeater {
                model: root.item.benefits
                delegate: Benefit {}
            }
        }

        Item {
            Layout.fillHeight: true
        }

        PrimaryButton {
            visible: root.item.isPriced || !root.isCurrent
            text: root.isCurrent ? qsTr("Extend") : qsTr("Activate")
            loading: root.planOnItsWay === root.item.id
            action: root.isWaiting ? null : () => root.bought()
            Accessible.description: root.item.name + ", " + price.text
            Layout.fillWidth: true
        }
    }
}

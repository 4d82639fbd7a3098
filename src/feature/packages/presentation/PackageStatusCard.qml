import QtQuick
import QtQuick.Layouts

import Orvo.Packages
import Orvo.Ui

// Shows until when the company's package is paid, and how many accounts are left.
FormCard {
    id: root

    required property packageOverview overview
    readonly property string accountsLeftText: {
        const count = overview.unusedAccounts;
        return count === 0 ? qsTr("You have no more accounts to use.") : qsTr("You have only %n accounts left to use.", "", count);
    }

    signal packagesRequested

    component Half: ColumnLayout {
        id: half

        required property string label

        spacing: 4
        Layout.alignment: Qt.AlignTop

        AppText {
            style: AppTextStyles.regular14.withColor(AppTheme.greyText)
            text: half.label
            Layout.bottomMargin: 8
        }
    }

    radius: 12
    borderColor: AppTheme.borderGrey
    padding: 24

    ColumnLayout {
        spacing: 16

        RowLayout {
            spacing: 32

            Half {
                label: qsTr("Status")
                Layout.fillWidth: true
                Layout.maximumWidth: Number.POSITIVE_INFINITY

                AppText {
                    visible: root.overview.isExpired
                    style: AppTextStyles.bold16
                    text: qsTr("Unpaid")
                }

                Row {
                    visible: !root.overview.isExpired
                    spacing: 4

                    AppText {
                        style: AppTextStyles.bold16
                        text: qsTr("Active")
                    }

                    AppText {
                        style: AppTextStyles.regular16
                        text: root.overview.expirationDay ? qsTr("until %1").arg(root.overview.expirationDay) : qsTr("forever")
                    }
                }

                AppText {
                    visible: !root.overview.isExpired && root.overview.expirationDay !== ""
                    style: AppTextStyles.regular14.withColor("#7e798b")
                    text: qsTr("(%n days until subscription expires)", "", root.overview.daysToExpiration)
                    wrapMode: Text.Wrap
                    Layout.fillWidth: true
                }
            }

            Half {
                label: qsTr("Account Pool")

                TaggedText {
                    style: AppTextStyles.regular16
                    text: qsTr("<bold>%1 Used</bold> of %2 accounts")
                    values: [root.overview.registeredAccounts, root.overview.accountPoolSize]
                    Layout.fillWidth: true
                    Layout.maximumWidth: Math.ceil(implicitWidth)
                }
            }
        }

        ContentBox {
            visible: root.overview.unusedAccounts < 10
            padding: 12
            Layout.fillWidth: true

            background: Rectangle {
                radius: 8
                color: "transparent"
                border.width: 1
                border.color: AppTheme.red
            }

            AppText {
                style: AppTextStyles.regular14
                text: root.accountsLeftText
                wrapMode: Text.Wrap
            }
        }

        AnimatedLinkText {
            text: qsTr("Available Packages")
            action: () => root.packagesRequested()
        }
    }
}

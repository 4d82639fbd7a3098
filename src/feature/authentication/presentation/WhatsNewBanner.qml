import QtQuick
import QtQuick.Layouts

import Orvo.Ui

// Announces a new feature, with a button to read more.
Rectangle {
    id: root

    required property var action

    implicitWidth: 770
    implicitHeight: Math.min(260, row.implicitHeight + 24)
    color: AppTheme.brandYellow

    RowLayout {
        id: row

        anchors.fill: parent
        anchors.margins: 24
        anchors.bottomMargin: 0
        spacing: 24

        ColumnLayout {
            Layout.alignment: Qt.AlignTop
            spacing: 16

            AppText {
                Layout.fillWidth: true
                style: AppTextStyles.bold26.withWeight(Font.DemiBold)
                text: qsTr("Video calls are now available in Orvo!")
                wrapMode: Text.Wrap
            }

            PrimaryButton {
                variant: AppTheme.bannerButton
                small: true
                text: qsTr("View")
                trailingIcon: IconAssets.chevron_arrow_right_medium
                action: root.action
            }
        }

        ColumnLayout {
            Layout.alignment: Qt.AlignBottom
            spacing: 0

            SvgIcon {
                iconWidth: 48
                size: 24
                icon: IconAssets.orvo_logo
            }

            SvgIcon {
                iconWidth: 290
                size: 210
                icon: IconAssets.example_ilustration
                tint: AppTheme.red
            }
        }
    }
}

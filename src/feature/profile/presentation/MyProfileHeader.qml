import QtQuick
import QtQuick.Layouts

import Orvo.Profile
import Orvo.Ui

// The user's name, photo and description, with buttons to edit them.
ColumnLayout {
    id: root

    required property myProfileState profile

    spacing: 16

    RowLayout {
        spacing: 16

        SvgIcon {
            icon: IconAssets.profile_filled
            size: 24
        }

        AppText {
            style: AppTextStyles.bold20
            text: qsTr("Your profile")
            Accessible.role: Accessible.Heading
            Layout.fillWidth: true
        }

        // Keeps its space while it is invisible: shown later, it might stand over the title.
        MicroButton {
            opacity: root.profile.isWalletActive ? 1 : 0
            enabled: root.profile.isWalletActive
            text: qsTr("QVwallet")
            colors: AppTheme.microButtons.violet
            action: () => AppNavigator.pushRequested("qvWallet", {
                userId: root.profile.number
            })
            Accessible.ignored: !root.profile.isWalletActive
        }

        MicroButton {
            opacity: root.profile.progress.hasFailed ? 0 : 1 // invisible, but keeps its space
            enabled: !root.profile.progress.hasFailed
            text: qsTr("Edit profile")
            action: () => AppNavigator.pushRequested("editProfile", undefined)
        }
    }

    RowLayout {
        spacing: 16

        OwnPhoto {
            Layout.alignment: Qt.AlignTop
        }

        ColumnLayout {
            spacing: 4

            AppText {
                style: AppTextStyles.bold20
                text: root.profile.name
                wrapMode: Text.Wrap
                maximumLineCount: 2
                elide: Text.ElideRight
                Layout.fillWidth: true
            }

            ShortenedText {
                visible: text !== ""
                style: AppTextStyles.regular14.withColor(AppTheme.darkGrey)
                whole: root.profile.description
                maximumLineCount: 8
                Layout.fillWidth: true
            }

            Flow {
                visible: root.profile.position !== "" || root.profile.groupPath !== ""
                spacing: 12
                Layout.topMargin: 12
                Layout.fillWidth: true

                ProfileValueText {
                    visible: shown !== ""
                    width: Math.min(implicitWidth, parent.width)
                    label: qsTr("Position:")
                    shown: root.profile.position
                }

                ProfileValueText {
                    visible: shown !== ""
                    width: Math.min(implicitWidth, parent.width)
                    label: qsTr("Group:")
                    shown: root.profile.groupPath
                }
            }
        }
    }
}

pragma ComponentBehavior: Bound

import QtQuick
import QtQuick.Layouts

import Orvo.Settings
import Orvo.Ui

// The user's settings and consents, and information about the program.
FocusScope {
    id: root

    property AccountSettingsCubit cubit: AccountSettingsCubit {}
    readonly property accountSettingsPageState state: cubit.state

    ColumnLayout {
        anchors.fill: parent
        spacing: 0

        RowLayout {
            spacing: 16
            Layout.margins: 24
            Layout.topMargin: 14 // aligns the title with the titles of the pages next to it

            SvgIcon {
                icon: IconAssets.settingsSlidersMedium
            }

            AppText {
                style: AppTextStyles.bold20
                text: qsTr("Settings")
                Accessible.role: Accessible.Heading
                Layout.fillWidth: true
            }

            LanguageSwitchButton {}
        }

        Item {
            Layout.fillWidth: true
            Layout.fillHeight: true

            LoadingView {
                progress: root.state.progress
                retry: () => root.cubit.loadAccountSettingsPage()
                anchors.centerIn: parent
                width: Math.min(implicitWidth, parent.width - 48)
            }

            ScrollArea {
                anchors.fill: parent
                padding: 24
                visible: root.state.progress.isLoaded
                content: sections
            }
        }
    }

    ColumnLayout {
        id: sections

        spacing: 32

        AppText {
            style: AppTextStyles.bold18
            text: qsTr("User Settings")
            Accessible.role: Accessible.Heading
        }

        RowLayout {
            spacing: 16

            SettingsSwitch {
                text: qsTr("Public Profile")
                explanation: note.text
                on: root.state.isProfilePublic
                action: () => root.cubit.togglePrivacySetting()
            }

            SvgIcon {
                icon: IconAssets.info
                size: 16
                tint: AppTheme.darkGrey
            }

            AppText {
                id: note

                style: AppTextStyles.regular12.withColor(AppTheme.darkGrey)
                text: qsTr("Set this if you want to receive messages from people outside your organization and be visible in the QV public directory.")
                wrapMode: Text.Wrap
                Accessible.ignored: true // screen readers read this text with the switch
                Layout.fillWidth: true
                Layout.maximumWidth: 320
                Layout.leftMargin: -8
            }
        }

        SettingsSwitch {
            text: qsTr("Show status publicly")
            on: root.state.isStatusPublic
            action: () => root.cubit.toggleReadStatusSetting()
        }

        FadingDivider {
            Layout.fillWidth: true
        }

        AppText {
            style: AppTextStyles.bold18
            text: qsTr("Expressed Consents")
            Accessible.role: Accessible.Heading
        }

        ExpressedConsents {
            cubit: root.cubit
            Layout.fillWidth: true
        }

        FadingDivider {
            Layout.fillWidth: true
        }

        AboutSection {
            Layout.fillWidth: true
        }
    }
}

import QtQuick
import QtQuick.Layouts

import Orvo.Settings
import Orvo.Ui

// The user's settings on a phone, with links to the consents and to the information about the
// program.
ScrolledPage {
    id: root

    property AccountSettingsCubit cubit: AccountSettingsCubit {}
    readonly property accountSettingsPageState state: cubit.state

    component Setting: RowLayout {
        id: setting

        required property string text
        property alias hint: info.text
        property alias on: toggle.on
        property alias action: toggle.action

        spacing: 12
        Layout.fillWidth: true

        AppText {
            style: AppTextStyles.regular16
            text: setting.text
            wrapMode: Text.Wrap
            Accessible.ignored: true
            Layout.fillWidth: true
            Layout.maximumWidth: Math.ceil(implicitWidth)
        }

        InfoHint {
            id: info

            visible: text !== ""
            direction: KitPopover.Down
            control: toggle
        }

        Item {
            Layout.fillWidth: true
        }

        ToggleSwitch {
            id: toggle

            text: setting.text
        }
    }

    component PageLink: OptionsEntry {
        horizontalPadding: 0
        verticalPadding: 12
        icon: IconAssets.chevron_right
        Accessible.role: Accessible.Link
        Layout.fillWidth: true
    }

    component Line: FadingDivider {
        Layout.fillWidth: true
    }

    title: qsTr("Settings")
    spacing: 16

    actions: ContentBox {
        rightPadding: 12 // in line with the page's content

        LanguageSwitchButton {}
    }

    AppText {
        style: AppTextStyles.bold18
        text: qsTr("User Settings")
        Accessible.role: Accessible.Heading
    }

    Setting {
        text: qsTr("Public Profile")
        hint: qsTr("Set this if you want to receive messages from people outside your organization and be visible in the QV public directory.")
        on: root.state.isProfilePublic
        action: () => root.cubit.togglePrivacySetting()
    }

    Line {}

    Setting {
        text: qsTr("Show status publicly")
        on: root.state.isStatusPublic
        action: () => root.cubit.toggleReadStatusSetting()
    }

    Line {}

    PageLink {
        text: qsTr("Expressed Consents")
        action: () => AppNavigator.pushRequested("userConsentsMobile", undefined)
    }

    Line {}

    PageLink {
        text: qsTr("About the Application")
        action: () => AppNavigator.pushRequested("aboutApplicationMobile", undefined)
    }
}

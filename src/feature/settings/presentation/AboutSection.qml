pragma ComponentBehavior: Bound

import QtQuick
import QtQuick.Layouts

import Orvo.Settings
import Orvo.Ui

// Information about the program: links, licences and the version.
ColumnLayout {
    id: root

    property bool hasTitle: true
    property AboutPageCubit cubit: AboutPageCubit {}

    spacing: AppTheme.isMobilePlatform ? 40 : 24

    AppText {
        visible: root.hasTitle
        style: AppTextStyles.bold18
        text: qsTr("About the Application")
        Accessible.role: Accessible.Heading
    }

    ColumnLayout {
        spacing: AppTheme.isMobilePlatform ? 24 : 16

        AnimatedLinkText {
            text: qsTr("Learn more about Orvo for business")
            action: () => root.cubit.openBusinessInfoPage()
        }

        FadingDivider {
            visible: AppTheme.isMobilePlatform
            Layout.fillWidth: true
            Layout.bottomMargin: 16
        }

        AnimatedLinkText {
            text: qsTr("Terms of Use")
            action: () => ConsentPages.openTermsPage()
        }

        AnimatedLinkText {
            text: qsTr("Privacy Policy")
            action: () => ConsentPages.openPrivacyPolicyPage()
        }

        AnimatedLinkText {
            text: qsTr("Used Licenses")
            action: () => AppNavigator.pushRequested("openSourceLicenses", undefined)
        }
    }

    AppText {
        style: AppTextStyles.regular14.withColor(AppTheme.greyText)
        text: qsTr("Application Version") + " v." + root.cubit.version
    }
}

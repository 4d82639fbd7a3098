import QtQuick
import QtQuick.Layouts

import Orvo.Ui

// The bar above the pages of those who are not signed in, with the way to the other ones.
ContentBox {
    id: root

    enum Mode { NeedAccount, AlreadyHaveAccount, None }

    property int mode: PublicPageHeader.None

    readonly property bool needsAccount: mode === PublicPageHeader.NeedAccount

    padding: 24

    background: Rectangle {
        color: AppTheme.white
    }

    MaxWidthCenter {
        RowLayout {
            spacing: 16

            SvgIcon {
                icon: IconAssets.orvo_logo
                size: 40
                iconWidth: 128
                Accessible.role: Accessible.Graphic
                Accessible.name: "Orvo"
            }
            Item {
                Layout.fillWidth: true
            }
            SvgIcon {
                visible: root.mode !== PublicPageHeader.None
                icon: root.needsAccount ? IconAssets.company : IconAssets.person
            }
            AppText {
                visible: root.mode !== PublicPageHeader.None
                style: AppTextStyles.regular14
                text: root.needsAccount ? qsTr("Need QV for your organization?") : qsTr("Already have an account?")
            }
            SecondaryButton {
                visible: root.mode !== PublicPageHeader.None
                text: root.needsAccount ? qsTr("Create an account") : qsTr("Sign in")
                action: () => AppNavigator.goRequested(root.needsAccount ? "/register" : "/sign-in", undefined)
            }
            LanguageSwitchButton {}
        }
    }
}

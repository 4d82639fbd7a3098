pragma ComponentBehavior: Bound

import QtQuick
import QtQuick.Layouts

import Orvo.Ui

// The header of the pages for signed-out users, with a button that switches between signing in and
// registering. On phones it shows a greeting instead, which is shorter while the on-screen keyboard
// is open.
ContentBox {
    id: root

    enum Mode { NeedAccount, AlreadyHaveAccount, None }

    property int mode: PublicPageHeader.None

    readonly property bool needsAccount: mode === PublicPageHeader.NeedAccount
    readonly property string question: needsAccount ? qsTr("Need QV for your organization?") : qsTr("Already have an account?")

    // In landscape, the on-screen keyboard leaves hardly any space for the page.
    readonly property bool isHidden: AppTheme.isMobilePlatform && OnScreenKeyboard.isOpen && Window.height < 280

    visible: !isHidden
    implicitHeight: isHidden ? 0 : content.implicitHeight + topPadding + bottomPadding
    horizontalPadding: 24
    verticalPadding: AppTheme.isMobilePlatform && OnScreenKeyboard.isOpen ? 12 : 24

    background: Rectangle {
        color: AppTheme.white
    }

    content: LazyView {
        view: AppTheme.isMobilePlatform ? root.greeting : root.bar
    }

    readonly property Component bar: Component {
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
                    text: root.question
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

    readonly property Component greeting: Component {
        AnimatedReveal {
            duration: 200
            shown: root.needsAccount && !OnScreenKeyboard.isOpen

            TaggedText {
                style: OnScreenKeyboard.isOpen ? AppTextStyles.regular16 : AppTextStyles.regular26
                text: qsTr("Welcome to <bold>Orvo!</bold>")
            }

            body: RowLayout {
                spacing: 8

                SvgIcon {
                    icon: IconAssets.company
                    Layout.topMargin: 12
                }
                AppText {
                    style: AppTextStyles.regular14
                    text: root.question
                    wrapMode: Text.Wrap
                    Layout.fillWidth: true
                    Layout.topMargin: 12
                }
            }
        }
    }
}

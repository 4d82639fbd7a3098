pragma ComponentBehavior: Bound

import QtQuick
import QtQuick.Layouts

import Orvo.Authentication
import Orvo.Ui

// The sign-in form, and the further steps that the server may ask for.
PageScaffold {
    id: root

    property var attempt: null // a FailedSignIn to continue with, or null
    property SignInCubit cubit: SignInCubit {
        onEffect: attempt => AppNavigator.pushRequested("setPassword", { attempt }) // qmllint disable
    }
    readonly property signInFormState state: cubit.state

    readonly property Connections leaving: Connections {
        target: AppNavigator

        function onGoRequested() {
            root.cubit.stopRepeatedSignIn();
        }
        function onPushRequested() {
            root.cubit.stopRepeatedSignIn();
        }
    }

    Component.onCompleted: {
        if (attempt)
            cubit.resumeSignIn(attempt);
    }

    // When the user returns to this page, the link through which they left it still has the focus.
    onVisibleChanged: {
        if (visible)
            card.focusFirstField();
    }

    mode: PageHeader.AlwaysShadow
    data: InputBlocker {
        isOn: root.state.isLoading
    }

    header: PublicPageHeader {
        mode: AppTheme.isMobilePlatform && root.state.isVerifyingDevice ? PublicPageHeader.None : PublicPageHeader.NeedAccount
    }

    ScrollArea {
        id: area

        content: ResponsiveWidthBuilder {
            maxContentWidth: 850
            horizontalPadding: sidePadding
            verticalPadding: 32

            ColumnLayout {
                spacing: 24

                // Says where to register a company, because that isn't possible on phones.
                AnimatedReveal {
                    visible: shown || implicitHeight > 0
                    shown: AppTheme.isMobilePlatform && !OnScreenKeyboard.isOpen
                    Layout.fillWidth: true
                    body: ContentBox {
                        padding: 16

                        background: Rectangle {
                            radius: 12
                            color: AppTheme.greyBackground
                        }

                        TaggedText {
                            style: AppTextStyles.regular14
                            text: qsTr("Register your company through the <underline>Orvo for macOS/Windows</underline>")
                            underlineAction: () => root.cubit.openProductPage()
                        }
                    }
                }

                SignInStepCard {
                    id: card

                    Layout.fillWidth: true
                    cubit: root.cubit
                    onStepViewChanged: area.contentY = 0
                }

                SignInLinksView {
                    Layout.fillWidth: true
                    cubit: root.cubit
                }

                WhatsNewBanner {
                    visible: !AppTheme.isMobilePlatform
                    Layout.fillWidth: true
                    Layout.maximumWidth: 770
                    Layout.alignment: Qt.AlignHCenter
                    action: () => root.cubit.openProductPage()
                }
            }
        }
    }
}

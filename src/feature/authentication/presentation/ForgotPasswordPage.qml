import QtQuick
import QtQuick.Layouts

import Orvo.Authentication
import Orvo.Ui

// Sends a temporary password to whoever forgot the own one.
PageScaffold {
    id: root

    property PasswordResetCubit cubit: PasswordResetCubit {}
    readonly property passwordResetState state: cubit.state

    mode: PageHeader.AlwaysShadow

    header: PublicPageHeader {
        mode: AppTheme.isMobilePlatform ? PublicPageHeader.None : PublicPageHeader.NeedAccount
    }

    ScrollArea {
        content: ResponsiveWidthBuilder {
            maximumContentWidth: 656
            horizontalPadding: sidePadding
            verticalPadding: AppTheme.isMobilePlatform ? 24 : 48

            ColumnLayout {
                spacing: 24

                FormCard {
                    Layout.fillWidth: true
                    padding: AppTheme.isMobilePlatform ? 0 : 32
                    radius: 12
                    borderColor: AppTheme.greyBorder
                    clip: resizing.running

                    Behavior on implicitHeight {
                        NumberAnimation {
                            id: resizing

                            duration: 200
                        }
                    }

                    ColumnLayout {
                        spacing: 16

                        BackToSignInLink {
                            id: wayBack
                        }

                        AppText {
                            Layout.fillWidth: true
                            style: AppTextStyles.bold26
                            text: root.state.isSent ? qsTr("Sent!") : qsTr("Forgot your password?")
                            wrapMode: Text.Wrap
                        }

                        AppText {
                            Layout.fillWidth: true
                            style: AppTextStyles.regular16
                            text: root.state.isSent ? qsTr("If you are a registered Orvo user, a temporary login password has been sent via SMS to your phone number.") : qsTr("Provide your email and we will send a temporary password to the linked phone number.")
                            wrapMode: Text.Wrap
                        }

                        LabeledTextField {
                            Layout.fillWidth: true
                            Layout.topMargin: 8
                            visible: !root.state.isSent
                            focus: true
                            label: qsTr("Email")
                            text: root.state.email.value
                            errors: root.state.email.errors
                            readOnly: root.state.isLoading
                            inputMethodHints: Qt.ImhEmailCharactersOnly | Qt.ImhNoPredictiveText | Qt.ImhNoAutoUppercase
                            onEdited: text => root.cubit.changeResetEmail(text)
                            onSubmitted: root.cubit.submitPasswordReset()
                            onVisibleChanged: {
                                if (!visible)
                                    wayBack.forceActiveFocus();
                            }
                        }

                        InlineFailure {
                            withIcon: false
                            Layout.fillWidth: true
                            failure: root.state.error
                        }
                    }
                }

                PrimaryButton {
                    Layout.fillWidth: true
                    visible: !root.state.isSent
                    text: qsTr("Send Temporary Password")
                    loading: root.state.isLoading
                    action: root.state.canSendPasswordReset ? () => root.cubit.submitPasswordReset() : null
                }
            }
        }
    }
}

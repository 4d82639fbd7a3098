import QtQuick
import QtQuick.Layouts

import Orvo.Authentication
import Orvo.Ui

// The page on which a worker replaces the temporary password and accepts the terms.
PageScaffold {
    id: root

    required property setPasswordRouteArgs attempt
    property WorkerOnboardingCubit cubit: WorkerOnboardingCubit {
        onEffect: attempt => AppNavigator.goRequested("/sign-in", { attempt }) // qmllint disable
        onRefused: WrongFields.focusFirst(form)
    }
    readonly property workerOnboardingState state: cubit.state

    mode: PageHeader.AlwaysShadow
    Component.onCompleted: cubit.startWorkerOnboarding(attempt)

    header: PublicPageHeader {}

    ScrollArea {
        InputBlocker {
            isOn: root.state.isLoading
        }

        content: ResponsiveWidthBuilder {
            maxContentWidth: 656
            horizontalPadding: sidePadding
            topPadding: AppTheme.isMobilePlatform ? 24 : 48
            bottomPadding: 40

            ColumnLayout {
                id: form

                spacing: 24

                UnsavedChanges {
                    present: !root.state.isLoading && root.state.newPassword.value + root.state.repeatedPassword.value !== ""
                }

                FormCard {
                    Layout.fillWidth: true

                    ColumnLayout {
                        spacing: 16

                        BackToSignInLink {}

                        AppText {
                            Layout.fillWidth: true
                            style: AppTextStyles.bold26
                            text: root.state.termsAcceptanceRequired ? qsTr("Create a password for your account") : qsTr("Create a new password for your account.")
                            wrapMode: Text.Wrap
                            Accessible.role: Accessible.Heading
                        }

                        AppText {
                            Layout.fillWidth: true
                            style: AppTextStyles.regular14
                            text: qsTr("Password should be at least 8 characters long (including at least two types from sets: letter, number, special characters)")
                            wrapMode: Text.Wrap
                        }

                        TileGrid {
                            Layout.fillWidth: true
                            Layout.topMargin: 16
                            columns: 2
                            minTileWidth: 170
                            spacing: 16
                            runSpacing: 16

                            PasswordField {
                                focus: true
                                label: qsTr("Password")
                                text: root.state.newPassword.value
                                errors: root.state.newPassword.errors
                                readOnly: root.state.isLoading || root.state.mayBeSaved
                                onEdited: text => root.cubit.changeNewPassword(text)
                            }

                            PasswordField {
                                label: qsTr("Repeat Password")
                                text: root.state.repeatedPassword.value
                                errors: root.state.repeatedPassword.errors
                                readOnly: root.state.isLoading || root.state.mayBeSaved
                                onEdited: text => root.cubit.changeRepeatedPassword(text)
                                onSubmitted: root.cubit.submitWorkerOnboarding()
                            }
                        }

                        ServiceConsents {
                            Layout.fillWidth: true
                            Layout.topMargin: 48
                            visible: root.state.termsAcceptanceRequired
                            terms: root.state.termsConsent
                            privacy: root.state.privacyConsent
                            marketing: root.state.marketingConsent
                            termsAction: isGiven => root.cubit.changeTermsConsent(isGiven)
                            privacyAction: isGiven => root.cubit.changePrivacyConsent(isGiven)
                            marketingAction: isGiven => root.cubit.changeMarketingConsent(isGiven)
                            refusal: root.state.hasConsentErrors ? qsTr("Consents are required.") : ""
                        }
                    }
                }

                InlineFailure {
                    withIcon: false
                    Layout.fillWidth: true
                    failure: root.state.error
                }

                PrimaryButton {
                    Layout.fillWidth: true
                    text: qsTr("Save")
                    loading: root.state.isLoading
                    action: root.state.canSave ? () => root.cubit.submitWorkerOnboarding() : null
                }
            }
        }
    }
}

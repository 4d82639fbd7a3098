import QtQuick
import QtQuick.Layouts

import Orvo.Authentication
import Orvo.Ui

// Requests a temporary password for a user who forgot the password.
PageScaffold {
    id: root

    property PasswordResetCubit cubit: PasswordResetCubit {}
    readonly property bool isSent: cubit.state.isSent

    mode: PageHeader.AlwaysShadow
    onIsSentChanged: backLink.forceActiveFocus()

    header: PublicPageHeader {
        mode: PublicPageHeader.NeedAccount
    }

    ScrollArea {
        content: ResponsiveWidthBuilder {
            maxContentWidth: 656
            horizontalPadding: sidePadding
            verticalPadding: 48

            ColumnLayout {
                spacing: 24

                FormCard {
                    Layout.fillWidth: true
                    padding: 32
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
                            id: backLink
                        }

                        PasswordResetForm {
                            id: form

                            cubit: root.cubit
                            Layout.fillWidth: true
                        }
                    }
                }

                LazyView {
                    Layout.fillWidth: true
                    active: !root.isSent
                    view: form.submitButton
                }
            }
        }
    }
}

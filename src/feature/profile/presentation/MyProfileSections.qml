import QtQuick
import QtQuick.Layouts

import Orvo.Profile
import Orvo.Ui

// The user's own data, by where others see them.
ColumnLayout {
    id: root

    required property myProfileState profile

    readonly property date birthDate: profile.birthDate
    readonly property string birthText: isNaN(birthDate) ? "" : birthDate.getDate() + " " + DateLabels.shortMonthName(birthDate.getMonth()) + " " + birthDate.getFullYear()

    component Title: AppText {
        style: AppTextStyles.bold18
        Accessible.role: Accessible.Heading
    }

    // Two halves of a section, beside each other.
    component Half: ColumnLayout {
        spacing: 16
        Layout.alignment: Qt.AlignTop
        Layout.fillWidth: true
        Layout.preferredWidth: 1
        Layout.maximumWidth: Number.POSITIVE_INFINITY
    }

    spacing: 24

    RowLayout {
        spacing: 8

        Title {
            text: qsTr("Contact Information")
        }

        AppText {
            style: AppTextStyles.regular14.withColor(AppTheme.darkGrey)
            text: qsTr("(Corporate)")
        }
    }

    RowLayout {
        spacing: 16

        Half {
            ProfileInfoRow {
                label: qsTr("Phone number:")
                shown: root.profile.phone
            }
            ProfileInfoRow {
                label: qsTr("Email:")
                shown: root.profile.email
            }
        }

        Half {
            ProfileInfoRow {
                label: qsTr("QV number:")
                shown: root.profile.number
            }
        }
    }

    FadingDivider {
        Layout.fillWidth: true
    }

    ColumnLayout {
        visible: root.profile.publicPhone !== "" || root.profile.publicEmail !== ""
        spacing: 24

        Title {
            text: qsTr("Public contact information")
        }

        RowLayout {
            spacing: 16

            Half {
                ProfileInfoRow {
                    label: qsTr("Phone number:")
                    shown: root.profile.publicPhone
                }
            }

            Half {
                ProfileInfoRow {
                    label: qsTr("Email:")
                    shown: root.profile.publicEmail
                }
            }
        }

        FadingDivider {
            Layout.fillWidth: true
        }
    }

    Title {
        text: qsTr("Additional information")
    }

    RowLayout {
        spacing: 16

        Half {
            ProfileInfoRow {
                label: qsTr("Date of birth:")
                shown: root.birthText
            }
            ProfileInfoRow {
                label: qsTr("Gender:")
                shown: [qsTr("Prefer not to say"), qsTr("Female"), qsTr("Male")][root.profile.gender]
            }
        }

        Half {
            ProfileInfoRow {
                label: qsTr("City:")
                shown: root.profile.city
            }
        }
    }

    FadingDivider {
        Layout.fillWidth: true
    }

    RowLayout {
        spacing: 24

        ColumnLayout {
            spacing: 16

            Title {
                text: qsTr("Password:")
            }

            AppText {
                style: AppTextStyles.regular14
                text: qsTr("To change the password, enter the current password, then type a new one.")
                wrapMode: Text.Wrap
                Layout.fillWidth: true
            }

            RowLayout {
                spacing: 6

                AppText {
                    style: AppTextStyles.regular14
                    color: AppTheme.greyText
                    text: qsTr("Current password")
                }

                AppText {
                    style: AppTextStyles.regular14
                    text: "**********"
                    Accessible.ignored: true
                }
            }
        }

        MicroButton {
            text: qsTr("Change password")
            action: () => AppNavigator.pushRequested("changePassword", undefined)
        }
    }

    ColumnLayout {
        visible: root.profile.isAdministrator
        spacing: 24

        FadingDivider {
            Layout.fillWidth: true
        }

        RowLayout {
            spacing: 24

            ColumnLayout {
                spacing: 16

                Title {
                    text: qsTr("Account deletion")
                }

                TaggedText {
                    style: AppTextStyles.regular14
                    text: qsTr("<bold>IMPORTANT:</bold> Deleting your account is irreversible, all data\nwill be lost forever!")
                    Layout.fillWidth: true
                }
            }

            MicroButton {
                text: qsTr("Delete admin account")
                colors: AppTheme.microButtons.red
                action: () => AppNavigator.pushRequested("removeOrganizationDialog", undefined)
            }
        }
    }
}

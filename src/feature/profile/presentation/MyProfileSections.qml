import QtQuick
import QtQuick.Layouts

import Orvo.Profile
import Orvo.Ui

// The user's own data, in sections.
ColumnLayout {
    id: root

    required property myProfileState profile

    readonly property date birthDate: profile.birthDate
    readonly property string birthText: isNaN(birthDate) ? "" : birthDate.getDate() + " " + DateLabels.shortMonthName(birthDate.getMonth()) + " " + birthDate.getFullYear()

    component Title: AppText {
        style: AppTextStyles.bold18
        Accessible.role: Accessible.Heading
    }

    // Shows its items side by side if there is enough space.
    component Halves: TileGrid {
        columns: 2
        minTileWidth: 240
        spacing: 16
        runSpacing: 16
        Layout.fillWidth: true
    }

    component Half: ColumnLayout {
        spacing: 16
    }

    // Separates sections on desktops. Phones show a line below each value instead.
    component Line: FadingDivider {
        visible: !AppTheme.isMobilePlatform
        Layout.fillWidth: true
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

    Halves {
        Half {
            CopiedRow {
                label: qsTr("Phone number:")
                shown: root.profile.phone
            }
            CopiedRow {
                label: qsTr("Email:")
                shown: root.profile.email
            }
        }

        Half {
            CopiedRow {
                label: qsTr("QV number:")
                shown: root.profile.number
            }
        }
    }

    Line {}

    ColumnLayout {
        visible: root.profile.publicPhone !== "" || root.profile.publicEmail !== ""
        spacing: 24

        Title {
            text: qsTr("Public contact information")
        }

        Halves {
            Half {
                CopiedRow {
                    label: qsTr("Phone number:")
                    shown: root.profile.publicPhone
                }
            }

            Half {
                CopiedRow {
                    label: qsTr("Email:")
                    shown: root.profile.publicEmail
                }
            }
        }

        Line {}
    }

    Title {
        text: qsTr("Additional information")
    }

    Halves {
        Half {
            CopiedRow {
                label: qsTr("Date of birth:")
                shown: root.birthText
            }
            CopiedRow {
                label: qsTr("Gender:")
                shown: [qsTr("Prefer not to say"), qsTr("Female"), qsTr("Male")][root.profile.gender]
            }
        }

        Half {
            CopiedRow {
                label: qsTr("City:")
                shown: root.profile.city
            }
        }
    }

    Line {}

    GridLayout {
        columns: AppTheme.isMobilePlatform ? 1 : 2
        columnSpacing: 24
        rowSpacing: 24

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
            visible: !AppTheme.isMobilePlatform
            text: qsTr("Change password")
            action: () => AppNavigator.pushRequested("changePassword", undefined)
        }

        PrimaryButton {
            visible: AppTheme.isMobilePlatform
            text: qsTr("Change password")
            action: () => AppNavigator.pushRequested("changePassword", undefined)
            Layout.fillWidth: true
        }
    }

    ColumnLayout {
        visible: root.profile.isAdministrator && !AppTheme.isMobilePlatform
        spacing: 24

        Line {}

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

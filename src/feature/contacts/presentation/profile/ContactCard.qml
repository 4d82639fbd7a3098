import QtQuick
import QtQuick.Layouts

import Orvo.Contacts
import Orvo.Ui

// What is known of a person. Every value can be copied.
ScrollArea {
    id: root

    required property UserProfileCubit cubit
    required property bool canUnfriend
    readonly property userProfileState profile: cubit.state

    padding: 24

    content: ColumnLayout {
        spacing: 16

        AppText {
            visible: root.profile.about !== ""
            style: AppTextStyles.bold16
            text: qsTr("About me:")
        }

        AppText {
            visible: text !== ""
            style: AppTextStyles.regular14
            text: root.profile.about
            wrapMode: Text.Wrap
            Layout.fillWidth: true
            Layout.bottomMargin: 8
        }

        RowLayout {
            Layout.bottomMargin: 8

            AppText {
                style: AppTextStyles.bold16
                text: qsTr("User profile:")
                Layout.fillWidth: true
            }

            FadeSwitch {
                isShown: root.canUnfriend
                implicitWidth: removal.implicitWidth
                implicitHeight: removal.implicitHeight

                AnimatedLinkText {
                    id: removal

                    text: qsTr("Remove contact")
                    action: () => AppNavigator.pushWithValuesRequested("removeUserContactProcessingDialog", {
                        id: root.profile.id
                    }, {
                        name: root.profile.fullName
                    })
                }
            }
        }

        RowLayout {
            spacing: 16

            ColumnLayout {
                spacing: 16
                Layout.alignment: Qt.AlignTop
                Layout.preferredWidth: 1
                Layout.maximumWidth: Number.POSITIVE_INFINITY

                ContactCardRow {
                    label: qsTr("QV number:")
                    shown: root.profile.id
                }
                ContactCardRow {
                    label: qsTr("Name:")
                    shown: root.profile.firstName
                }
                ContactCardRow {
                    label: qsTr("Last name:")
                    shown: root.profile.surname
                }
                ContactCardRow {
                    label: qsTr("Email:")
                    shown: root.profile.email
                    isUnderlined: true
                    action: () => root.cubit.writeEmail()
                }
                ContactCardRow {
                    label: qsTr("Phone number:")
                    shown: root.profile.phone.replace(/\s/g, "").replace(/.{3}/g, "$& ").trim()
                    isUnderlined: true
                }
            }

            ColumnLayout {
                spacing: 16
                Layout.alignment: Qt.AlignTop
                Layout.preferredWidth: 1
                Layout.maximumWidth: Number.POSITIVE_INFINITY

                ContactCardRow {
                    label: qsTr("Position:")
                    shown: root.profile.profession
                }
                ContactCardRow {
                    label: qsTr("Group:")
                    shown: root.profile.groupPath
                }
                ContactCardRow {
                    label: qsTr("Website:")
                    shown: root.profile.website
                    isUnderlined: true
                    action: root.profile.canOpenWebsite ? () => root.cubit.openWebsite() : null
                }
                ContactCardRow {
                    label: qsTr("Company profile:")
                    shown: root.profile.companyProfile
                }
                ContactCardRow {
                    label: qsTr("Industry:")
                    shown: root.profile.companyIndustry
                }
            }
        }
    }
}

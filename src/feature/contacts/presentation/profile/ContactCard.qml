import QtQuick
import QtQuick.Layouts

import Orvo.Contacts
import Orvo.Ui

// A person's profile data. Every value can be copied.
ColumnLayout {
    id: root

    required property UserProfileCubit cubit
    property bool canUnfriend: false // shows a link that removes the contact
    readonly property userProfileState profile: cubit.state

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
            duration: 800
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

    TileGrid {
        id: values

        readonly property string main: [root.profile.id, root.profile.firstName, root.profile.surname, root.profile.email, root.profile.phone, root.profile.profession, root.profile.groupPath].join("\n")

        onMainChanged: change.restart()

        columns: 2
        minTileWidth: 240
        spacing: 16
        runSpacing: 16
        Layout.fillWidth: true

        ColumnLayout {
            spacing: 16

            ContactCardRow {
                visible: !AppTheme.isMobilePlatform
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
                visible: AppTheme.isMobilePlatform // phones show the number below the name
                label: qsTr("QV number:")
                shown: root.profile.id
            }
            ContactCardRow {
                label: qsTr("Email:")
                shown: root.profile.email
                isUnderlined: true
                action: () => root.cubit.writeEmail()
                actionName: qsTr("Send Email")
            }
            ContactCardRow {
                label: qsTr("Phone number:")
                shown: root.profile.phone.replace(/\s/g, "").replace(/.{3}/g, "$& ").trim()
                isUnderlined: true
            }
        }

        ColumnLayout {
            spacing: 16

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
                actionName: qsTr("Open in Browser")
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

    NumberAnimation {
        id: change

        target: values
        property: "opacity"
        from: 0
        to: 1
        duration: 250
    }
}

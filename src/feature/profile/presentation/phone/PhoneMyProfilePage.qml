import QtQuick
import QtQuick.Layouts

import Orvo.Profile
import Orvo.Ui

// The signed-in user's own data, on a phone.
ScrolledPage {
    id: root

    property MyProfileCubit cubit: MyProfileCubit {}
    readonly property myProfileState profile: cubit.state

    title: qsTr("Your profile")

    actions: RowLayout {
        spacing: 0

        PageLoader {
            visible: !root.profile.progress.isLoaded && !root.profile.progress.hasFailed
            delay: 500
        }

        TapTargetIconButton {
            visible: !root.profile.progress.hasFailed
            icon: IconAssets.edit
            text: qsTr("Edit profile")
            action: () => AppNavigator.pushRequested("editProfile", undefined)
        }
    }

    LoadingView {
        progress: root.profile.progress
        retry: () => root.cubit.reload()
        visible: progress.hasFailed
        Layout.fillWidth: true
        Layout.margins: 24
    }

    ColumnLayout {
        visible: !root.profile.progress.hasFailed
        spacing: 12

        ProfileHead {
            name: root.profile.name
            description: root.profile.description

            OwnPhoto {}
        }

        MicroButton {
            visible: root.profile.isWalletActive
            text: qsTr("QVwallet")
            colors: AppTheme.microButtons.violet
            action: () => AppNavigator.pushRequested("qvWallet", {
                userId: root.profile.number
            })
            Layout.preferredWidth: 172
            Layout.alignment: Qt.AlignHCenter
        }

        ProfileValueText {
            visible: shown !== ""
            label: qsTr("Position:")
            shown: root.profile.position
            Layout.alignment: Qt.AlignHCenter
        }

        ProfileValueText {
            visible: shown !== ""
            label: qsTr("Group:")
            shown: root.profile.groupPath
            Layout.alignment: Qt.AlignHCenter
        }

        FadingDivider {
            Layout.fillWidth: true
            Layout.topMargin: 12
            Layout.bottomMargin: 12
        }

        MyProfileSections {
            profile: root.profile
        }
    }
}

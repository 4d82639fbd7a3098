import QtQuick
import QtQuick.Layouts

import Orvo.Calls
import Orvo.Ui

// A shared screen, the participant who shares it, and a button that selects another one.
ColumnLayout {
    id: root

    required property MeetingScreenCubit screen
    required property ScreenShareBannerCubit banner

    readonly property participantTrack shown: banner.state.current

    spacing: 8

    RowLayout {
        id: header

        spacing: 12

        SvgIcon {
            visible: root.shown.isLocal
            icon: IconAssets.screen_sharing
        }

        CallAvatar {
            visible: !root.shown.isLocal
            person: root.shown
            size: UserAvatarSize.medium
            Accessible.ignored: true
        }

        AppText {
            text: root.shown.isLocal ? qsTr("You are sharing your screen") : qsTr("%1 is sharing screen").arg(root.shown.name)
            style: AppTextStyles.regular16
            maximumLineCount: 1
            elide: Text.ElideRight
            Layout.fillWidth: true
            Layout.maximumWidth: Math.ceil(implicitWidth)
        }

        PrimaryButton {
            visible: root.shown.isLocal
            small: true
            text: qsTr("Stop sharing")
            action: () => root.banner.stopScreenSharing()
        }

        Item {
            Layout.fillWidth: true
        }

        KitTapArea {
            id: others

            parent: AppTheme.isMobilePlatform ? root : header // on phones in a row of its own
            visible: root.banner.state.count > 1 && !root.screen.state.isPinned
            text: qsTr("Select another shared screen") + " (" + root.banner.state.count + ")"
            action: () => AppNavigator.pushRequested("screenSharePinnedSourceChoice", {
                banner: root.banner
            })

            contentItem: RowLayout {
                spacing: 4

                AppText {
                    text: others.text
                    style: AppTextStyles.semiBold14
                    Accessible.ignored: true
                }

                Rectangle {
                    implicitWidth: 24
                    implicitHeight: 24
                    radius: 12
                    color: AppTheme.brandYellow

                    SvgIcon {
                        anchors.centerIn: parent
                        icon: IconAssets.change_screen
                        size: 16
                    }
                }
            }
        }
    }

    Rectangle {
        color: AppTheme.greyBackground
        radius: 8
        Layout.fillWidth: true
        Layout.fillHeight: true

        HoverHandler {
            id: pointer
        }

        CallPicture {
            anchors.fill: parent
            track: root.shown.videoTrack
            showsWhole: true
        }

        PinButton {
            tile: root.shown
            isPinned: root.screen.state.isPinned
            isTileHovered: pointer.hovered
            action: () => root.screen.pin(root.shown)
        }
    }
}

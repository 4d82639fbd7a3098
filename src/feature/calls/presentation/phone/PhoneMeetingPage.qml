pragma ComponentBehavior: Bound

import QtQuick
import QtQuick.Layouts

import Orvo.Calls
import Orvo.Ui

// The call screen on phones. The phone's display stays on while the page is visible.
FocusScope {
    id: root

    required property interlocutor interlocutor

    property MeetingScreenCubit cubit: MeetingScreenCubit {}
    property ScreenShareBannerCubit banner: ScreenShareBannerCubit {}
    property AwakeScreenCubit screen: AwakeScreenCubit {
        isAwake: root.visible
    }
    readonly property meetingGridState call: cubit.state
    readonly property bool isOver: call.isOver
    readonly property bool isUpright: height > width

    onIsOverChanged: {
        if (isOver)
            AppNavigator.closeRequested(root);
    }

    Rectangle {
        anchors.fill: parent
        color: AppTheme.white
    }

    ColumnLayout {
        anchors.fill: parent
        anchors.margins: 12
        anchors.topMargin: 0
        spacing: 8

        RowLayout {
            spacing: 0

            KitTapArea {
                id: back

                text: qsTr("Back to Chat")
                verticalPadding: 16
                action: () => AppNavigator.closeRequested(root)

                contentItem: RowLayout {
                    spacing: 8

                    SvgIcon {
                        icon: IconAssets.chevron_arrow_left_medium
                    }
                    AppText {
                        text: back.text
                        style: AppTextStyles.regular16
                        Accessible.ignored: true
                    }
                }
            }

            Item {
                Layout.fillWidth: true
            }

            GridPager {
                visible: root.call.pageCount > 1 && !root.call.isPinned
                page: root.call.page
                pageCount: root.call.pageCount
                previousAction: () => root.cubit.previousPage()
                nextAction: () => root.cubit.nextPage()
            }
        }

        // A shared screen takes most of the space, in portrait and in landscape.
        Item {
            id: body

            readonly property bool isSplit: root.call.showsScreen && people.count > 0
            readonly property real screenWidth: isSplit && !root.isUpright ? (width - 8) * 0.7 : width
            readonly property real screenHeight: isSplit && root.isUpright ? (height - 8) * 0.7 : height

            Layout.fillWidth: true
            Layout.fillHeight: true

            LazyView {
                width: body.screenWidth
                height: body.screenHeight
                active: root.call.showsScreen
                view: ScreenShareArea {
                    screen: root.cubit
                    banner: root.banner
                }
            }

            ParticipantGrid {
                id: people

                x: body.isSplit && !root.isUpright ? body.screenWidth + 8 : 0
                y: body.isSplit && root.isUpright ? body.screenHeight + 8 : 0
                width: body.width - x
                height: body.height - y
                cubit: root.cubit
                isUpright: root.isUpright
                mirrorsUser: !controls.cubit.state.usesBackCamera
            }
        }

        CallFailureNotice {
            state: controls.cubit.state
            Layout.fillWidth: true
        }

        CompactCallControlBar {
            id: controls

            Layout.fillWidth: true
            Layout.maximumWidth: 480
            Layout.alignment: Qt.AlignHCenter
        }
    }
}

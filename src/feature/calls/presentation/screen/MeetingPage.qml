pragma ComponentBehavior: Bound

import QtQuick
import QtQuick.Layouts

import Orvo.Calls
import Orvo.Ui

// The call screen. The screen saver doesn't start while it is visible.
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
        anchors.margins: 24
        spacing: 0

        MeetingHeader {
            interlocutor: root.interlocutor
            call: root.call
        }

        Item {
            id: body

            readonly property bool isSplit: root.call.showsScreen && people.count > 0
            readonly property real screenWidth: isSplit ? (width - 8) * 77 / 99 : width

            Layout.topMargin: 16
            Layout.fillWidth: true
            Layout.fillHeight: true

            LazyView {
                y: body.isSplit ? 50 : 0
                width: body.screenWidth
                height: body.height - 2 * y
                active: root.call.showsScreen
                view: ScreenShareArea {
                    screen: root.cubit
                    banner: root.banner
                }
            }

            ParticipantGrid {
                id: people

                x: root.call.showsScreen ? body.screenWidth + 8 : 0
                width: body.width - x
                height: body.height
                cubit: root.cubit
            }
        }

        RowLayout {
            Layout.topMargin: 32

            MeetingBar {
                fullPage: true
                zoomAction: () => AppNavigator.closeRequested(root)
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
    }
}

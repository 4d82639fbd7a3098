import QtQuick
import QtQuick.Layouts

import Orvo.Profile
import Orvo.Ui

// The signed-in user's own data.
FocusScope {
    id: root

    property MyProfileCubit cubit: MyProfileCubit {}
    readonly property bool isLoading: !cubit.state.progress.isLoaded && !cubit.state.progress.hasFailed

    ColumnLayout {
        anchors.fill: parent
        spacing: 0

        MyProfileHeader {
            profile: root.cubit.state
            Layout.margins: 24
            Layout.topMargin: 14 // aligns the title with the titles of neighbouring pages
        }

        FadingDivider {
            Layout.fillWidth: true
        }

        Item {
            Layout.fillWidth: true
            Layout.fillHeight: true

            LoadingView {
                progress: root.cubit.state.progress
                retry: () => root.cubit.reload()
                anchors.centerIn: parent
                width: Math.min(implicitWidth, parent.width - 48)
                visible: progress.hasFailed
            }

            ScrollArea {
                anchors.fill: parent
                visible: !root.cubit.state.progress.hasFailed
                padding: 24
                content: MyProfileSections {
                    profile: root.cubit.state
                }
            }

            PageLoader {
                anchors.centerIn: parent
                visible: root.isLoading
                delay: 500
            }
        }
    }
}

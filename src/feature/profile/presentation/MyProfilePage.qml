import QtQuick
import QtQuick.Layouts

import Orvo.Profile
import Orvo.Ui

// The signed-in user's own data.
FocusScope {
    id: root

    property MyProfileCubit cubit: MyProfileCubit {}

    ColumnLayout {
        anchors.fill: parent
        spacing: 0

        MyProfileHeader {
            profile: root.cubit.state
            Layout.margins: 24
            Layout.topMargin: 14 // the title stands in line with those beside it
        }

        FadingDivider {
            Layout.fillWidth: true
        }

        Item {
            Layout.fillWidth: true
            Layout.fillHeight: true

            ErrorView {
                anchors.centerIn: parent
                width: Math.min(implicitWidth, parent.width - 48)
                visible: root.cubit.state.hasFailed
                loading: root.cubit.state.isRetrying
                refresh: () => root.cubit.reload()
            }

            ScrollArea {
                anchors.fill: parent
                visible: !root.cubit.state.hasFailed
                padding: 24
                content: MyProfileSections {
                    profile: root.cubit.state
                }
            }
        }
    }
}

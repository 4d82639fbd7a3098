pragma ComponentBehavior: Bound

import QtQuick
import QtQuick.Layouts

import Orvo.Conversations
import Orvo.Ui

// The user's last conversations, the latest on top.
FocusScope {
    id: root

    property ConversationListCubit cubit: ConversationListCubit {}

    focus: true

    Component.onCompleted: cubit.startConversationList()

    // Whoever comes back finds what has changed on other devices.
    onVisibleChanged: {
        if (visible)
            cubit.refreshConversationList();
    }

    EdgeShadow {
        id: header

        width: parent.width
        z: 1
        active: list.contentY - list.originY > 8
        padding: 24
        bottomPadding: 16

        RowLayout {
            spacing: 8

            SvgIcon {
                icon: IconAssets.conversation
                size: 24
            }
            AppText {
                Layout.fillWidth: true
                text: qsTr("Conversations")
                style: AppTextStyles.bold18
                Accessible.role: Accessible.Heading
            }
        }
    }

    ConversationScrollList {
        id: list

        anchors.top: header.bottom
        anchors.bottom: parent.bottom
        anchors.left: parent.left
        anchors.right: parent.right
        anchors.leftMargin: 12
        focus: true
        model: root.cubit.conversations
        onShownRowsChanged: (first, last) => root.cubit.showRows(first, last)
    }

    PageLoader {
        anchors.centerIn: list
        visible: root.cubit.state.isLoading
    }

    AppText {
        anchors.centerIn: list
        visible: root.cubit.state.isEmpty && !root.cubit.state.isLoading
        text: qsTr("No new messages.")
        style: AppTextStyles.regular16
        color: AppTheme.greyText
    }
}

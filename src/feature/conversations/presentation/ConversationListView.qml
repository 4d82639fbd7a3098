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

    ColumnLayout {
        anchors.fill: parent
        spacing: 0

        RowLayout {
            Layout.margins: 24
            Layout.bottomMargin: 16
            spacing: 8

            SvgIcon {
                icon: IconAssets.conversation
                size: 24
            }
            AppText {
                text: qsTr("Conversations")
                style: AppTextStyles.bold18
                Accessible.role: Accessible.Heading
            }
        }

        Item {
            Layout.fillWidth: true
            Layout.fillHeight: true

            ConversationScrollList {
                id: list

                anchors.fill: parent
                anchors.leftMargin: 12
                focus: true
                model: root.cubit.conversations
                onShownRowsChanged: (first, last) => root.cubit.showRows(first, last)
            }

            EdgeShadow {
                width: parent.width
                height: 0
                active: list.contentY - list.originY > 8
            }

            PageLoader {
                anchors.centerIn: parent
                visible: root.cubit.state.isLoading
            }

            AppText {
                anchors.centerIn: parent
                visible: root.cubit.state.isEmpty && !root.cubit.state.isLoading
                text: qsTr("No new messages.")
                style: AppTextStyles.regular16
                color: AppTheme.greyText
            }
        }
    }
}

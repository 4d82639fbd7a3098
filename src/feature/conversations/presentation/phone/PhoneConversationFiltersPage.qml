pragma ComponentBehavior: Bound

import QtQuick
import QtQuick.Layouts

import Orvo.Conversations
import Orvo.Ui

// The phone's page for the filter of the conversation list.
ScrolledPage {
    id: root

    property ConversationFilterPanelCubit cubit: ConversationFilterPanelCubit {}

    readonly property conversationFilterPanelState filter: cubit.state

    title: qsTr("Filter conversations")

    ConversationFilterForm {
        cubit: root.cubit
        contactChoice: PhoneContactChoice {
            cubit: root.cubit
        }
        Layout.fillWidth: true
    }

    ending: RowLayout {
        spacing: 16

        SecondaryButton {
            text: qsTr("Clear")
            action: root.filter.hasOption ? () => {
                root.cubit.clearConversationFilters();
                AppNavigator.closeRequested(root);
            } : null
            Layout.fillWidth: true
            Layout.preferredWidth: 1
        }

        PrimaryButton {
            text: qsTr("Filter")
            action: root.filter.isFilterChanged ? () => {
                root.cubit.applyConversationFilter();
                AppNavigator.closeRequested(root);
            } : null
            Layout.fillWidth: true
            Layout.preferredWidth: 1
        }
    }
}

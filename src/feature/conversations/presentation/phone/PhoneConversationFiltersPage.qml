pragma ComponentBehavior: Bound

import QtQuick
import QtQuick.Layouts

import Orvo.Conversations
import Orvo.Ui

// Sets on a phone what narrows the conversation list.
PageScaffold {
    id: root

    property ConversationFilterPanelCubit cubit: ConversationFilterPanelCubit {}

    readonly property conversationFilterPanelState filter: cubit.state

    backgroundColor: AppTheme.white
    flickable: options
    header: PhonePageHeader {
        title: qsTr("Filter conversations")
    }

    ColumnLayout {
        spacing: 0

        ScrollArea {
            id: options

            padding: 24
            barStyle: AppTheme.smallScrollbar
            Layout.fillWidth: true
            Layout.fillHeight: true

            content: ConversationFilterForm {
                cubit: root.cubit
                contactChoice: PhoneContactChoice {
                    cubit: root.cubit
                }
            }
        }

        RowLayout {
            spacing: 16
            Layout.margins: 24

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
}

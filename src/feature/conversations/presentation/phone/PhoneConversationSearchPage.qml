pragma ComponentBehavior: Bound

import QtQuick
import QtQuick.Layouts

import Orvo.Conversations
import Orvo.Ui

// Searches messages and filters conversations on a phone.
ConversationListFrame {
    id: root

    property ConversationSearchCubit search: ConversationSearchCubit {}

    readonly property bool hasFound: [ConversationListContent.FoundConversations, ConversationListContent.ConversationSummaries, ConversationListContent.MessageHits].includes(content)

    function start() {
        if (!search.state.isSearchable)
            return;
        search.startConversationSearch();
        field.focus = false; // hides the on-screen keyboard
    }

    showsAll: false
    bar.padding: 0
    bar.bottomPadding: 0
    row: PhoneConversationRow {
        list: root.list
    }

    Component.onCompleted: {
        search.initConversationSearch();
        field.focus = search.state.hitCount < 0;
    }
    // Keeps the on-screen keyboard closed when the user returns to the results.
    onVisibleChanged: {
        if (visible && search.state.hitCount >= 0)
            field.focus = false;
    }

    ColumnLayout {
        spacing: 0

        PhonePageHeader {
            title: qsTr("Search conversation")
            Layout.fillWidth: true
        }

        RowLayout {
            spacing: 8
            Layout.leftMargin: 24
            Layout.bottomMargin: 12

            ConversationSearchField {
                id: field

                cubit: root.search
                onSubmitted: root.start()
                Layout.fillWidth: true
            }

            PrimaryIconButton {
                enabled: root.search.state.isSearchable && !root.search.state.isSearching
                action: () => root.start()
            }

            TapTargetIconButton {
                icon: IconAssets.filter
                text: qsTr("Filter")
                action: () => AppNavigator.pushRequested("conversationsFilters", undefined)
            }
        }

        AppText {
            visible: root.hasFound
            text: qsTr("Search results: %1").arg(root.search.state.hitCount)
            style: AppTextStyles.semiBold14
            Layout.leftMargin: 24
            Layout.bottomMargin: 12
        }
    }
}

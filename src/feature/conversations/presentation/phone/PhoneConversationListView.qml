pragma ComponentBehavior: Bound

import QtQuick

import Orvo.Conversations
import Orvo.Ui

// The conversation list on a phone. Search and filter have their own pages.
ConversationListFrame {
    id: root

    showsFound: false
    bar.topPadding: 8
    bar.rightPadding: 12
    bar.bottomPadding: 8
    row: PhoneConversationRow {
        list: root.list
    }

    ConversationsTitle {
        TapTargetIconButton {
            icon: IconAssets.search
            text: qsTr("Search conversation")
            action: () => AppNavigator.goRequested("/conversations/search", undefined)
        }

        TapTargetIconButton {
            icon: IconAssets.filter
            text: qsTr("Filter")
            action: () => AppNavigator.goRequested("/conversations/search/conversations-filters", undefined)
        }
    }
}

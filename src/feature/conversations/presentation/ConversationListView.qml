import QtQuick
import QtQuick.Layouts

import Orvo.Conversations

// The conversations with their search.
ConversationListFrame {
    ColumnLayout {
        spacing: 16

        ConversationsTitle {}

        ConversationSearchPanel {
            Layout.fillWidth: true
        }
    }
}

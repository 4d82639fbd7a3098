import QtQuick
import QtQuick.Layouts

import Orvo.Conversations
import Orvo.Ui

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

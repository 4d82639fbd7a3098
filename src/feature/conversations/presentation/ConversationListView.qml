import QtQuick
import QtQuick.Layouts

import Orvo.Conversations

// The conversations with their search.
ConversationListFrame {
    bar.topPadding: 16 // in line with the contacts

    ColumnLayout {
        spacing: 12

        ConversationsTitle {}

        ConversationSearchPanel {
            Layout.fillWidth: true
        }
    }
}

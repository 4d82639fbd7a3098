import QtQuick
import QtQuick.Layouts

import Orvo.Conversations

// The conversation list with its search panel.
ConversationListFrame {
    bar.topPadding: 16 // aligned with the contacts page

    ColumnLayout {
        spacing: 12

        ConversationsTitle {}

        ConversationSearchPanel {
            Layout.fillWidth: true
        }
    }
}

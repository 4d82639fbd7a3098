import QtQuick

import Orvo.Conversations
import Orvo.Ui

// The conversation list, and the navigation that it requests.
Item {
    id: root

    property var openedChat: null
    property var requestedRemoval: null

    width: 900
    height: 640

    ConversationListView {
        anchors.fill: parent
    }

    Connections {
        target: AppNavigator

        function onChatRequested(interlocutor) {
            root.openedChat = interlocutor;
        }

        function onPushRequested(name, attached) {
            if (name === "removeConversationDialog")
                root.requestedRemoval = attached.interlocutor;
        }
    }
}

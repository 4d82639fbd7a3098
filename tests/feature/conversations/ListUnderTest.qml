import QtQuick

import Orvo.Conversations
import Orvo.Ui

// The list, and what it asks of the router.
Item {
    id: root

    property var openedChat: null
    property var askedRemoval: null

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
                root.askedRemoval = attached.interlocutor;
        }
    }
}

import QtQuick

import Orvo.Conversations

// A found message.
ConversationListEntry {
    id: root

    required property string searchText

    readonly property ConversationTitleCubit cubit: ConversationTitleCubit {
        readonly property foundEntry source: root.item

        onSourceChanged: startConversationTitle(source.interlocutor, source.senderId)
    }
    readonly property string senderLabel: (heading.senderName === "" ? qsTr("Me") : heading.senderName) + ": "

    heading: cubit.state
    text: senderLabel + item.text

    details: MessageHitSnippet {
        label: root.senderLabel
        message: root.item.text
        pattern: root.searchText
    }
}

import QtQuick

import Orvo.Conversations
import Orvo.Ui

// A row of the conversation list that can be swiped to remove the conversation.
SwipeToRemove {
    id: root

    required property HoverableItemList list
    required property conversationRow item
    required property int index

    width: list.width - 12
    height: list.rowHeight
    text: qsTr("Remove conversation")
    onRemovalRequested: tile.removalRequested()

    ConversationTile {
        id: tile

        focus: true
        list: root.list
        item: root.item
        index: root.index
    }
}

import QtQuick

import Orvo.Conversations
import Orvo.Ui

// A conversation from the filter's range of days, with the beginning of its text.
ConversationListEntry {
    id: root

    readonly property SearchHitTitleCubit cubit: SearchHitTitleCubit {
        readonly property foundEntry source: root.item

        onSourceChanged: startSearchHitTitle(source.interlocutor)
    }

    heading: cubit.state
    text: item.text

    details: MessagePreviewText {
        message: root.item.text
        style: AppTheme.listItems.detailStyle
        color: AppTheme.greyText
        Accessible.ignored: true
    }
}

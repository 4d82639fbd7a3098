import QtQuick

import Orvo.Conversations
import Orvo.Ui

// A conversation of a range of days, with how it began.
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

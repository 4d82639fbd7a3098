import QtQuick

import Orvo.Conversations
import Orvo.Ui

// A search result. A click opens its chat.
HoverableItem {
    id: root

    required property foundEntry item
    required property searchHitTitle heading
    property alias details: layout.subtitle

    readonly property string time: timeLabel.text

    Accessible.name: [heading.title, time, text].join(", ")

    action: () => AppNavigator.pushWithValuesRequested("chat", {
        id: item.interlocutor.id,
        type: item.interlocutor.type,
        conversationId: item.conversationId,
        messageId: item.messageId
    }, undefined)

    contentItem: Item {
        ConversationTileLayout {
            id: layout

            anchors.verticalCenter: parent.verticalCenter
            width: parent.width
            spacing: 8

            leading: UserStatusIcon {
                interlocutorId: root.item.interlocutor.id
                isConference: root.item.interlocutor.isConference
            }
            title: AppText {
                text: root.heading.title
                style: AppTheme.listItems.titleStyle
                elide: Text.ElideRight
                Accessible.ignored: true
            }
            titleTrailing: AppText {
                visible: root.heading.memberCount > 0
                text: "(" + root.heading.memberCount + ")"
                style: AppTheme.listItems.titleStyle
                color: AppTheme.greyText
                Accessible.ignored: true
            }
            trailing: LiveDateLabel {
                id: timeLabel

                date: root.item.time
                muted: true
                Accessible.ignored: true
            }
        }
    }
}

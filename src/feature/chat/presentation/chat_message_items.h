#pragma once

#include "feature/chat/presentation/chat_message_item.h"
#include "feature/conversations/domain/chat_message.h"
#include "feature/conversations/domain/pending_texts.h"

#include <QHash>

// What a chat shows, the newest first.
struct ChatContents {
    std::vector<StoredChatMessage> messages;
    std::vector<PendingText> pending; // in the order of writing
    std::vector<MessageReadMarker> readMarkers; // of others
    QHash<QString, QString> names; // of the senders
    bool isGroup = false; // where each one is named
    QHash<QString, QString> formerKeys; // of messages that were shown while they were pending
};

QString pendingKey(const PendingText& text);

std::vector<ChatMessageItem> chatMessageItems(const ChatContents& contents);

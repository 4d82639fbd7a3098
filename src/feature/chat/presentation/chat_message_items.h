#pragma once

#include "feature/chat/presentation/chat_message_item.h"
#include "feature/conversations/domain/chat_message.h"
#include "feature/conversations/domain/pending_texts.h"

#include <QHash>

// The contents of a chat, newest messages first.
struct ChatContents {
    std::vector<StoredChatMessage> messages;
    std::vector<PendingText> pending; // in the order of writing
    std::vector<MessageReadMarker> readMarkers; // of the other participants
    QHash<QString, QString> names; // first names, by the senders' ids
    bool isGroup = false; // whether senders' names are shown
    QHash<QString, QString> formerKeys; // keys that sent texts had while pending, by message id
};

QString pendingKey(const PendingText& text);

std::vector<ChatMessageItem> chatMessageItems(const ChatContents& contents);

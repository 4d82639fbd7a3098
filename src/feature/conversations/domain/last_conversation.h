/*
 * A plain value for one list entry; entries are equal only if id, interlocutor and time all match.
 */
#pragma once

#include "core/domain/interlocutor.h"

#include <QDateTime>
#include <QList>

// An entry of the conversation list.
struct LastConversation {
    QString conversationId;
    Interlocutor interlocutor;
    QDateTime lastMessageTime;

    bool operator==(const LastConversation&) const = default;
};

using LastConversationList = QList<LastConversation>;

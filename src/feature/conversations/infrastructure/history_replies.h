#pragma once

#include "feature/conversations/domain/conversation_history_repository.h"

#include <QJsonObject>

// What the replies of the history services say. A record of an unknown type is left out; any other
// fault is an UnreadableReplyFailure.
LastMessagesResult readLastMessages(const QJsonObject& reply, const QString& ownNumber);
LastConversationList readLastConversations(const QJsonObject& reply);
QList<MessageSearchHit> readSearchHits(const QJsonObject& reply);
QList<ConversationSummary> readSummaries(const QJsonObject& reply);

#pragma once

#include "feature/conversations/domain/conversation_history_repository.h"

#include <QJsonObject>

// Parse the replies of the history services. Skip records of an unknown type, and throw
// UnreadableReplyFailure for any other fault.
LastMessagesResult readLastMessages(const QJsonObject& reply, const QString& ownNumber);
LastConversationList readLastConversations(const QJsonObject& reply);
QList<MessageSearchHit> readSearchHits(const QJsonObject& reply);
QList<ConversationSummary> readSummaries(const QJsonObject& reply);

#pragma once

#include "core/database/tables/chat_tables.h"
#include "feature/conversations/domain/chat_message.h"

// Returns false if the reader has already read that far.
bool storeReadMarker(SqlConnection& connection, const MessageReadMarker& marker);

std::optional<QString> lastReadMessageId(
    SqlConnection& connection, const Interlocutor& interlocutor, const QString& reader);

void markMessagesRead(
    SqlConnection& connection, const Interlocutor& interlocutor, const QString& upToMessageId);

#pragma once

#include "core/database/sql_connection.h"
#include "feature/conversations/domain/last_conversation.h"

// Converts the columns `interlocutor_id` and `type`.
Interlocutor storedInterlocutor(const QString& id, const QString& type);

// Must run in a transaction. Never replaces an entry with an older one.
void storeLastConversation(SqlConnection& connection, const LastConversation& conversation);

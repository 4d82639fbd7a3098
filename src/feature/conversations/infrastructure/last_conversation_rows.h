#pragma once

#include "core/database/sql_connection.h"
#include "feature/conversations/domain/last_conversation.h"

// Of a row's `interlocutor_id` and `type`.
Interlocutor storedInterlocutor(const QString& id, const QString& type);

// Within a transaction. An entry never goes back in time.
void storeLastConversation(SqlConnection& connection, const LastConversation& conversation);

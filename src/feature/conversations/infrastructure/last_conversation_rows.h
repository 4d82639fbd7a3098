#pragma once

#include "core/database/sql_connection.h"
#include "feature/conversations/domain/last_conversation.h"

// Within a transaction. An entry never goes back in time.
void storeLastConversation(SqlConnection& connection, const LastConversation& conversation);

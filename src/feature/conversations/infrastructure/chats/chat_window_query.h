#pragma once

#include "core/database/sql_connection.h"
#include "feature/conversations/domain/chat_window.h"

// 300 messages: the newest ones, or half of them up to this message and half after it. Only what is
// stored without a gap counts, if that is known.
ChatWindow readChatWindow(
    SqlConnection& connection, const Interlocutor& interlocutor, const QString& around = {});

#pragma once

#include "core/database/sql_connection.h"
#include "feature/conversations/domain/chat_window.h"

// 300 messages: the newest ones, or 150 up to and including `around` and 150 after it. Leaves out
// messages that are older than a known gap.
ChatWindow readChatWindow(
    SqlConnection& connection, const Interlocutor& interlocutor, const QString& around = {});

#pragma once

#include "core/database/sql_connection.h"
#include "feature/conversations/domain/last_conversation_dao.h"

// Reads the conversation list on the database's thread: completely the first time, then only the
// changed conversations.
class ListedConversationRows {
public:
    ListedConversationRows();

    ListedConversations read(SqlConnection& connection);

private:
    void recordChanges(SqlConnection& connection) const;

    const QByteArray m_changesTable; // name of a temporary table with the changed conversations
    ListedConversations m_last; // null until the list was read
};

// The preview of the conversation's newest stored message; null if there is none.
std::optional<ConversationPreview> readPreview(
    SqlConnection& connection, const Interlocutor& interlocutor);

#pragma once

#include "core/database/sql_connection.h"
#include "feature/conversations/domain/last_conversation_dao.h"

// The conversation list as the database's thread reads it: whole at first, then only what has
// changed.
class ListedConversationRows {
public:
    ListedConversationRows();

    ListedConversations read(SqlConnection& connection);

private:
    void noteChanges(SqlConnection& connection) const;

    const QByteArray m_notes; // a table of the connection: whose conversation has changed
    ListedConversations m_last; // null until all are read
};

// Of the conversation's newest stored message.
std::optional<ConversationPreview> readPreview(
    SqlConnection& connection, const Interlocutor& interlocutor);

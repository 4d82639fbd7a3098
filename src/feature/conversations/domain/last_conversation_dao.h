#pragma once

#include "core/database/local_database.h"
#include "feature/conversations/domain/last_conversation.h"

// The conversation list, one entry for each interlocutor.
class LastConversationDao : public KeptAlive {
public:
    explicit LastConversationDao(std::shared_ptr<LocalDatabase> database)
        : m_database(std::move(database))
    {
    }

    // Latest first, by the entry's own time or its newest stored message, whichever is later.
    // Conversations without a stored message come last.
    WatchedQuery<LastConversationList> watchLastConversationsQuery();

    // Those whose newest message was received and not read.
    WatchedQuery<int> watchUnreadConversationsCount();

    Task<LastConversationList> readLocalLastConversations();
    Task<> storeLastConversations(LastConversationList conversations);

    // Removes the entry with all its messages.
    Task<> deleteConversationLocally(Interlocutor interlocutor);

private:
    std::shared_ptr<LocalDatabase> m_database;
};

// Within a transaction.
void storeLastConversation(SqlConnection& connection, const LastConversation& conversation);

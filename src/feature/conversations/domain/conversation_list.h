#pragma once

#include "core/messaging/qv_client.h"
#include "feature/conversations/domain/conversation_history_repository.h"
#include "feature/conversations/domain/last_conversation_dao.h"

#include <algorithm>

inline int unreadConversations(const std::vector<ListedConversation>& conversations)
{
    return int(std::ranges::count(conversations, true, &ListedConversation::isUnread));
}

// The signed-in user's conversations. All listeners share one database query.
class ConversationList : public KeptAlive {
    ValuePublisher<ListedConversations> m_conversations{nullptr};
    ValuePublisher<bool> m_isFetched{false};

public:
    ConversationList(std::shared_ptr<LastConversationDao> stored,
        std::shared_ptr<ConversationHistoryRepository> remote);

    const ValueStream<ListedConversations> conversations = m_conversations;

    // True once the first request after the sign-in has ended, even if it failed.
    const ValueStream<bool> isFetched = m_isFetched;

    // Updates the list from the server. Does nothing if an update is running.
    Task<> fetchLastConversations();

    // Updates the list after a login. A running update is repeated, because it may have lost its
    // connection.
    Task<> fetchForLogin();

private:
    Task<> fetchOnce();

    std::shared_ptr<LastConversationDao> m_stored;
    std::shared_ptr<ConversationHistoryRepository> m_remote;
    Subscription m_query;
    bool m_isFetching = false;
    bool m_isOutdated = false; // logged in again since the running update began
};

// Updates the list after every login, including reconnections.
struct FetchConversationsOnUserChangeUseCase {
    std::shared_ptr<QVClient> client;
    std::shared_ptr<ConversationList> list;

    [[nodiscard]] Subscription operator()() const;
};

// Removes a conversation from the server and then from the database. If that fails, returns false
// and keeps the conversation; the next attempt continues where this one ended.
struct RemoveConversationUseCase {
    std::shared_ptr<LastConversationDao> stored;
    std::shared_ptr<ConversationHistoryRepository> remote;

    Task<bool> operator()(this RemoveConversationUseCase self, Interlocutor interlocutor);
};

#pragma once

#include "core/messaging/qv_client.h"
#include "feature/conversations/domain/conversation_history_repository.h"
#include "feature/conversations/domain/last_conversation_dao.h"

#include <algorithm>

inline int unreadConversations(const std::vector<ListedConversation>& conversations)
{
    return int(std::ranges::count(conversations, true, &ListedConversation::isUnread));
}

// The signed-in user's conversations, for all who follow them: one query reads them.
class ConversationList : public KeptAlive {
    ValuePublisher<ListedConversations> m_conversations{nullptr};
    ValuePublisher<bool> m_isFetched{false};

public:
    ConversationList(std::shared_ptr<LastConversationDao> stored,
        std::shared_ptr<ConversationHistoryRepository> remote);

    const ValueStream<ListedConversations> conversations = m_conversations;

    // Whether the server has been asked since the sign-in.
    const ValueStream<bool> isFetched = m_isFetched;

    // Brings the list up to date with that of the server. One that already runs is enough.
    Task<> fetchLastConversations();

    // The same after a login. One that already runs may have lost its connection, so that it is
    // followed by another.
    Task<> fetchForLogin();

private:
    Task<> fetchOnce();

    std::shared_ptr<LastConversationDao> m_stored;
    std::shared_ptr<ConversationHistoryRepository> m_remote;
    Subscription m_query;
    bool m_isFetching = false;
    bool m_isOutdated = false; // there was a login since the fetch has begun
};

// Fetches after every login, reconnections too.
struct FetchConversationsOnUserChangeUseCase {
    std::shared_ptr<QVClient> client;
    std::shared_ptr<ConversationList> list;

    [[nodiscard]] Subscription operator()() const;
};

// Removes a conversation from the server and then from here. False when that failed: the
// conversation stays, and the next try goes on where this one ended.
struct RemoveConversationUseCase {
    std::shared_ptr<LastConversationDao> stored;
    std::shared_ptr<ConversationHistoryRepository> remote;

    Task<bool> operator()(this RemoveConversationUseCase self, Interlocutor interlocutor);
};

#pragma once

#include "core/async/clock.h"
#include "core/async/newest_answer.h"
#include "feature/conversations/domain/search/filtered_conversations.h"

// Finds what the search text and the filter ask for, each time that they are sent off. Only the
// latest query counts.
class ConversationSearchRunner : public KeptAlive {
public:
    ConversationSearchRunner(std::shared_ptr<ConversationSearchState> state,
        std::shared_ptr<ConversationHistoryRepository> history, std::shared_ptr<Clock> clock,
        FilteredConversationsUseCase filtered);

private:
    void answer(const ConversationQuery& query);
    void showFiltered(const ConversationQuery& query);
    Task<> searchMessages(ConversationQuery query);
    void showPassing(const ConversationQuery& query, const MessageSearchHits& hits);
    void publish(const ConversationQuery& query, ConversationSearchResults::Status status,
        MessageSearchHits hits = {});

    std::shared_ptr<ConversationSearchState> m_state;
    std::shared_ptr<ConversationHistoryRepository> m_history;
    std::shared_ptr<Clock> m_clock;
    FilteredConversationsUseCase m_filtered;
    NewestAnswer m_answers;
    Subscription m_queries;
    Subscription m_passing; // what passes the latest query's filter
};

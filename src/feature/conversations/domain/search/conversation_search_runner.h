#pragma once

#include "core/async/clock.h"
#include "core/async/newest_request.h"
#include "feature/conversations/domain/search/filtered_conversations.h"

// Runs each query for the search text and the filter, and publishes its results. A new query
// replaces the previous one.
class ConversationSearchRunner : public KeptAlive {
public:
    ConversationSearchRunner(std::shared_ptr<ConversationSearchState> state,
        std::shared_ptr<ConversationHistoryRepository> history, std::shared_ptr<Clock> clock,
        FilteredConversationsUseCase filtered);

private:
    void run(const ConversationQuery& query);
    void showFiltered(const ConversationQuery& query);
    Task<> searchMessages(ConversationQuery query);
    void showMatching(const ConversationQuery& query, const MessageSearchHits& hits);
    void publish(const ConversationQuery& query, ConversationSearchResults::Status status,
        MessageSearchHits hits = {});

    std::shared_ptr<ConversationSearchState> m_state;
    std::shared_ptr<ConversationHistoryRepository> m_history;
    std::shared_ptr<Clock> m_clock;
    FilteredConversationsUseCase m_filtered;
    NewestRequest m_answers;
    Subscription m_queries;
    Subscription m_matching; // conversations that match the latest query's filter
};

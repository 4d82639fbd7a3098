#pragma once

#include "feature/conversations/domain/search/conversation_search_state.h"
#include "feature/conversations/domain/search/matching_conversations.h"

// Reports the stored conversations that match a filter, now and after each change. For a range of
// days it reports the service's summaries instead. They are fetched again only when a message of
// these days begins a new conversation.
struct FilteredConversationsUseCase {
    MatchingConversationsUseCase matching;
    std::shared_ptr<ConversationHistoryRepository> history;

    // The listener may still be called once after the subscription has ended.
    [[nodiscard]] Subscription operator()(const ConversationQuery& query,
        std::function<void(ConversationSearchResults)> listener) const;
};

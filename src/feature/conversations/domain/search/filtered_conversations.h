#pragma once

#include "feature/conversations/domain/search/conversation_search_state.h"
#include "feature/conversations/domain/search/passing_conversations.h"

// Follows the stored conversations that pass a filter. With a range of days the service tells what
// was talked about then; it is asked once, and again when a text of these days began something new.
struct FilteredConversationsUseCase {
    PassingConversationsUseCase passing;
    std::shared_ptr<ConversationHistoryRepository> history;

    // The last results may come after the subscription has ended.
    [[nodiscard]] Subscription operator()(const ConversationQuery& query,
        std::function<void(ConversationSearchResults)> listener) const;
};

/*
 * Keeps the submitted text and filter as separate values and joins them into one query: a setter
 * stores its own part first, then publishes it with the current value of the other part.
 */
#include "feature/conversations/domain/search/conversation_search_state.h"

qsizetype ConversationSearchResults::count() const
{
    return std::visit(
        [](const auto& found) { return found ? qsizetype(found->size()) : 0; }, items);
}

void ConversationSearchState::setConversationSearchText(const QString& text)
{
    m_searchText.set(text);
    m_queries.publish({text, m_filter.value()});
}

void ConversationSearchState::setConversationFilter(const ConversationFilter& filter)
{
    m_filter.set(filter);
    m_queries.publish({m_searchText.value(), filter});
}

void ConversationSearchState::publishConversationSearchResults(
    std::optional<ConversationSearchResults> results)
{
    m_results.set(std::move(results));
}

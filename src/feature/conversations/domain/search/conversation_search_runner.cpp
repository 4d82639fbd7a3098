/*
 * Answers each query of the search state with results that go back to the same state. A text is
 * searched in the history on the server and the hits are then filtered; without a text, an active
 * filter alone selects conversations, and otherwise the results are empty. A new query replaces
 * the one before, so late answers to an old query must not be published.
 */
#include "feature/conversations/domain/search/conversation_search_runner.h"

#include "core/api/settled.h"

ConversationSearchRunner::ConversationSearchRunner(std::shared_ptr<ConversationSearchState> state,
    std::shared_ptr<ConversationHistoryRepository> history, std::shared_ptr<Clock> clock,
    FilteredConversationsUseCase filtered)
    : m_state(std::move(state))
    , m_history(std::move(history))
    , m_clock(std::move(clock))
    , m_filtered(std::move(filtered))
{
    m_queries = m_state->queries.subscribe([this](const ConversationQuery& query) { run(query); });
}

void ConversationSearchRunner::run(const ConversationQuery& query)
{
    // Comes first for every query, even one that starts no search: isNewest() of a search that is
    // still waiting then returns false.
    m_answers.drop();
    // Ends the previous filter's subscription, which could otherwise publish results for the old
    // query.
    m_matching = {};
    if (!query.text.isEmpty())
        std::ignore = searchMessages(query);
    else if (query.filter.isActive())
        showFiltered(query);
    else
        m_state->publishConversationSearchResults({});
}

void ConversationSearchRunner::showFiltered(const ConversationQuery& query)
{
    // Published before subscribing, so that it can't overwrite results that arrive during the
    // call.
    publish(query, ConversationSearchResults::Status::loading);
    m_matching = m_filtered(
        query, [this, isNewest = m_answers.begin()](ConversationSearchResults results) {
            if (isNewest())
                m_state->publishConversationSearchResults(std::move(results));
        });
}

void ConversationSearchRunner::publish(const ConversationQuery& query,
    ConversationSearchResults::Status status, MessageSearchHits hits)
{
    m_state->publishConversationSearchResults(
        ConversationSearchResults{query, status, std::move(hits)});
}

Task<> ConversationSearchRunner::searchMessages(ConversationQuery query)
{
    using enum ConversationSearchResults::Status;
    // 7,776,000 seconds.
    static constexpr qint64 ninetyDays = qint64{90} * 24 * 60 * 60;
    const auto isNewest = m_answers.begin();
    publish(query, loading);
    // A filter with a timespan replaces the 90 days even if both its dates are null; the search
    // then has no limit.
    const HistoryTimespan timespan = query.filter.timespan
        ? query.filter.timespan->toHistoryTimespan()
        : HistoryTimespan{.begin = m_clock->now().addSecs(-ninetyDays), .end = {}};
    const auto hits = co_await settled(
        m_history->searchMessages(query.text, timespan), "The messages can't be searched");
    // Checked before the error, so that the failure of an outdated search isn't shown either.
    if (!isNewest())
        co_return;
    if (!hits) {
        publish(query, failed);
        co_return;
    }
    showMatching(query, std::make_shared<QList<MessageSearchHit>>(*hits));
}

void ConversationSearchRunner::showMatching(
    const ConversationQuery& query, const MessageSearchHits& hits)
{
    using enum ConversationSearchResults::Status;
    // Without these conditions every hit is shown, and there are no later changes to follow.
    if (!query.filter.onlyUnread && !query.filter.contact)
        return publish(query, found, hits);
    m_matching
        = m_filtered.matching(query.filter, [=, this](const MatchingConversations& matching) {
              // Each call filters the complete hits into a new list. A hit that was left out
              // before can therefore return when its conversation matches again, and lists already
              // published stay unchanged.
              auto shown = std::make_shared<QList<MessageSearchHit>>();
              std::ranges::copy_if(
                  *hits, std::back_inserter(*shown), [&](const MessageSearchHit& hit) {
                      return matching.contains(hit.interlocutor, hit.conversationId);
                  });
              publish(query, found, std::move(shown));
          });
}

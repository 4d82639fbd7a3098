/*
 * Turns the conversations that match a filter into search results. Without a range of days, each
 * report of matching conversations becomes a filtered list at once. With one, a shared object
 * keeps the latest matching list and combines it with summaries fetched from the history. Its
 * entry is setMatching(), which leads either to a fetch or straight to show().
 */
#include "feature/conversations/domain/search/filtered_conversations.h"

#include "core/api/settled.h"

#include <algorithm>

using Status = ConversationSearchResults::Status;

static ListedConversations listOf(const MatchingConversations& matching)
{
    const auto filtered = std::make_shared<std::vector<ListedConversation>>();
    std::ranges::copy_if(*matching.conversations(), std::back_inserter(*filtered),
        [&](const ListedConversation& conversation) {
            return matching.contains(conversation.interlocutor, conversation.conversationId);
        });
    return filtered;
}

namespace {

// The summaries of a range of days, one for each interlocutor.
class ConversationsInDateRange : public KeptAlive {
public:
    // The days are read from m_query because the parameter has been moved from by then. This
    // relies on m_query being declared before m_days. The filter must have a timespan.
    ConversationsInDateRange(ConversationQuery query,
        std::shared_ptr<ConversationHistoryRepository> history,
        std::function<void(ConversationSearchResults)> listener)
        : m_query(std::move(query))
        , m_days(m_query.filter.timespan->toHistoryTimespan())
        , m_history(std::move(history))
        , m_listener(std::move(listener))
    {
    }

    void setMatching(ListedConversations matching)
    {
        m_matching = std::move(matching);
        // The order of this condition matters: needsFetch() marks ids as known, so calling it
        // during a fetch would hide them from the check at the end of the fetch loop.
        if (!m_isFetching && needsFetch())
            std::ignore = fetch();
        else
            show();
    }

private:
    bool isOfTheseDays(const ListedConversation& conversation) const
    {
        const QDateTime time = QDateTime::fromSecsSinceEpoch(conversation.time());
        return (!m_days.begin || time >= *m_days.begin) && (!m_days.end || time <= *m_days.end);
    }

    // Whether the service may have more summaries than it returned last.
    bool needsFetch()
    {
        // True until a first request has succeeded or failed. After a failure, only a conversation
        // with an unknown id leads to another attempt.
        bool isNew = !m_summaries && !m_hasFailed;
        for (const ListedConversation& conversation : *m_matching) {
            // The loop goes on after the first new id, so that one request covers all of them:
            // three new conversations cause one fetch, not three.
            if (isOfTheseDays(conversation) && !m_known.contains(conversation.conversationId)) {
                m_known.insert(conversation.conversationId);
                isNew = true;
            }
        }
        return isNew;
    }

    Task<> fetch()
    {
        m_isFetching = true;
        // Repeats if setMatching() brought an unknown conversation of these days during the
        // request, because the answer may lack it. A failure ends the loop.
        do {
            const auto summaries = co_await settled(
                m_history->fetchConversationSummaries(m_days), "A range of days can't be listed");
            m_hasFailed = !summaries;
            if (summaries)
                setSummaries(*summaries);
        } while (!m_hasFailed && needsFetch());
        m_isFetching = false;
        show();
    }

    void setSummaries(const QList<ConversationSummary>& summaries)
    {
        m_summaries = summaries;
        for (const ConversationSummary& summary : summaries)
            m_known.insert(summary.conversationId);
    }

    void show()
    {
        if (m_hasFailed)
            return m_listener({m_query, Status::failed});
        // Before the first answer there is nothing to report, so the listener isn't called.
        if (!m_summaries)
            return;
        QSet<Interlocutor> wanted;
        for (const ListedConversation& conversation : *m_matching)
            wanted.insert(conversation.interlocutor);
        const auto shown = std::make_shared<QList<ConversationSummary>>();
        for (const ConversationSummary& summary : *m_summaries) {
            // An interlocutor is removed with its first summary, so a second summary for it would
            // be left out. The order of the summaries is kept.
            if (wanted.remove(summary.interlocutor))
                shown->append(summary);
        }
        m_listener({m_query, Status::found, shown});
    }

    ConversationQuery m_query;
    HistoryTimespan m_days;
    std::shared_ptr<ConversationHistoryRepository> m_history;
    std::function<void(ConversationSearchResults)> m_listener;
    ListedConversations m_matching;
    std::optional<QList<ConversationSummary>> m_summaries;
    QSet<QString> m_known; // ids of conversations that need no further request
    bool m_isFetching = false;
    bool m_hasFailed = false;
};

} // namespace

Subscription FilteredConversationsUseCase::operator()(
    const ConversationQuery& query, std::function<void(ConversationSearchResults)> listener) const
{
    if (!query.filter.timespan) {
        return matching(
            query.filter, [query, listener = std::move(listener)](const auto& conversations) {
                listener({query, Status::found, listOf(conversations)});
            });
    }
    const auto days
        = std::make_shared<ConversationsInDateRange>(query, history, std::move(listener));
    // The callback shares ownership of the object, which therefore needs no other owner between
    // changes.
    return matching(query.filter,
        [days](const auto& conversations) { days->setMatching(listOf(conversations)); });
}

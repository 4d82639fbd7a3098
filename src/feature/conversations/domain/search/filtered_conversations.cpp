#include "feature/conversations/domain/search/filtered_conversations.h"

#include "core/api/settled.h"

#include <algorithm>

using Status = ConversationSearchResults::Status;

static ListedConversations passingOf(const PassingConversations& passing)
{
    const auto filtered = std::make_shared<std::vector<ListedConversation>>();
    std::ranges::copy_if(*passing.conversations(), std::back_inserter(*filtered),
        [&](const ListedConversation& conversation) {
            return passing.contains(conversation.interlocutor, conversation.conversationId);
        });
    return filtered;
}

namespace {

// The conversations of a range of days, one for each interlocutor.
class ConversationsOfDays : public KeptAlive {
public:
    ConversationsOfDays(ConversationQuery query,
        std::shared_ptr<ConversationHistoryRepository> history,
        std::function<void(ConversationSearchResults)> listener)
        : m_query(std::move(query))
        , m_days(m_query.filter.timespan->inHistory())
        , m_history(std::move(history))
        , m_listener(std::move(listener))
    {
    }

    void setPassing(ListedConversations passing)
    {
        m_passing = std::move(passing);
        if (!m_isAsking && hasNews())
            std::ignore = ask();
        else
            show();
    }

private:
    bool isOfTheseDays(const ListedConversation& conversation) const
    {
        const QDateTime time = QDateTime::fromSecsSinceEpoch(conversation.time());
        return (!m_days.begin || time >= *m_days.begin) && (!m_days.end || time <= *m_days.end);
    }

    // Whether the service may know more than its last answer.
    bool hasNews()
    {
        bool isNew = !m_summaries && !m_hasFailed;
        for (const ListedConversation& conversation : *m_passing) {
            if (isOfTheseDays(conversation) && !m_known.contains(conversation.conversationId)) {
                m_known.insert(conversation.conversationId);
                isNew = true;
            }
        }
        return isNew;
    }

    Task<> ask()
    {
        m_isAsking = true;
        do {
            const auto summaries = co_await settled(
                m_history->fetchConversationSummaries(m_days), "A range of days can't be listed");
            m_hasFailed = !summaries;
            if (summaries)
                setSummaries(*summaries);
        } while (!m_hasFailed && hasNews());
        m_isAsking = false;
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
        if (!m_summaries)
            return;
        QSet<Interlocutor> wanted;
        for (const ListedConversation& conversation : *m_passing)
            wanted.insert(conversation.interlocutor);
        const auto shown = std::make_shared<QList<ConversationSummary>>();
        for (const ConversationSummary& summary : *m_summaries) {
            if (wanted.remove(summary.interlocutor))
                shown->append(summary);
        }
        m_listener({m_query, Status::found, shown});
    }

    ConversationQuery m_query;
    HistoryTimespan m_days;
    std::shared_ptr<ConversationHistoryRepository> m_history;
    std::function<void(ConversationSearchResults)> m_listener;
    ListedConversations m_passing;
    std::optional<QList<ConversationSummary>> m_summaries;
    QSet<QString> m_known; // conversation ids that needn't be asked about again
    bool m_isAsking = false;
    bool m_hasFailed = false;
};

} // namespace

Subscription FilteredConversationsUseCase::operator()(
    const ConversationQuery& query, std::function<void(ConversationSearchResults)> listener) const
{
    if (!query.filter.timespan) {
        return passing(
            query.filter, [query, listener = std::move(listener)](const auto& conversations) {
                listener({query, Status::found, passingOf(conversations)});
            });
    }
    const auto days = std::make_shared<ConversationsOfDays>(query, history, std::move(listener));
    return passing(query.filter,
        [days](const auto& conversations) { days->setPassing(passingOf(conversations)); });
}

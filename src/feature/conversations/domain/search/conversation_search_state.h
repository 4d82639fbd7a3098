#pragma once

#include "feature/conversations/domain/conversation_list.h"
#include "feature/conversations/domain/search/conversation_filter.h"

// What the conversation list is asked to show in place of all conversations. Without a text it is
// those that pass the filter, with one the messages that hold it.
struct ConversationQuery {
    QString text;
    ConversationFilter filter;

    bool operator==(const ConversationQuery&) const = default;
};

using MessageSearchHits = std::shared_ptr<const QList<MessageSearchHit>>;
using ConversationSummaries = std::shared_ptr<const QList<ConversationSummary>>;

struct ConversationSearchResults {
    enum class Status : std::uint8_t { loading, failed, found };

    ConversationQuery query;
    Status status = Status::loading;
    // Conversations that pass a filter; with a range of days what the service tells of them.
    std::variant<ListedConversations, ConversationSummaries, MessageSearchHits> items = {};

    qsizetype count() const;

    bool operator==(const ConversationSearchResults&) const = default;
};

// The search text and the filter that the signed-in user has sent off, and what they have found.
// All views of the conversation list share them.
class ConversationSearchState : public KeptAlive {
    ValuePublisher<QString> m_searchText{QString()};
    ValuePublisher<ConversationFilter> m_filter{ConversationFilter()};
    StreamPublisher<ConversationQuery> m_queries;
    ValuePublisher<std::optional<ConversationSearchResults>> m_results{std::nullopt};

public:
    const ValueStream<QString> searchText = m_searchText; // empty without a search
    const ValueStream<ConversationFilter> filter = m_filter;

    // Each time that something is sent off, the same again too.
    const Stream<ConversationQuery> queries = m_queries;

    // Nothing without a text and a filter: then the list shows all conversations.
    const ValueStream<std::optional<ConversationSearchResults>> results = m_results;

    // When the service was asked last to prepare for searches.
    std::optional<QDateTime> indexRequest;

    void setConversationSearchText(const QString& text);
    void clearConversationSearch() { setConversationSearchText({}); }
    void setConversationFilter(const ConversationFilter& filter);
    void resetConversationFilter() { setConversationFilter({}); }

    void publishConversationSearchResults(std::optional<ConversationSearchResults> results);
};

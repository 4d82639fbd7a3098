#pragma once

#include "feature/conversations/domain/conversation_list.h"
#include "feature/conversations/domain/search/conversation_filter.h"

// A search in the conversation list. Without a text it finds the conversations that match the
// filter, with a text the messages that contain it.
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
    // Messages if the query has a text. Otherwise summaries if the filter has a range of days, or
    // else conversations.
    std::variant<ListedConversations, ConversationSummaries, MessageSearchHits> items = {};

    qsizetype count() const;

    bool operator==(const ConversationSearchResults&) const = default;
};

// The submitted search text and filter, with their results. All views of the conversation list
// share them.
class ConversationSearchState : public KeptAlive {
    ValuePublisher<QString> m_searchText{QString()};
    ValuePublisher<ConversationFilter> m_filter{ConversationFilter()};
    StreamPublisher<ConversationQuery> m_queries;
    ValuePublisher<std::optional<ConversationSearchResults>> m_results{std::nullopt};

public:
    const ValueStream<QString> searchText = m_searchText; // empty without a search
    const ValueStream<ConversationFilter> filter = m_filter;

    // Published for every submission, even if nothing has changed.
    const Stream<ConversationQuery> queries = m_queries;

    // Null without a text and a filter: then the list shows all conversations.
    const ValueStream<std::optional<ConversationSearchResults>> results = m_results;

    // The time of the last request to build the search index of the service.
    std::optional<QDateTime> indexRequest;

    void setConversationSearchText(const QString& text);
    void clearConversationSearch() { setConversationSearchText({}); }
    void setConversationFilter(const ConversationFilter& filter);
    void resetConversationFilter() { setConversationFilter({}); }

    void publishConversationSearchResults(std::optional<ConversationSearchResults> results);
};

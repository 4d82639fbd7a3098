#pragma once

#include "core/state/state_holder.h"
#include "core/ui/lists/keyed_list_model.h"
#include "feature/conversations/domain/search/conversation_search_state.h"
#include "feature/conversations/presentation/search/found_entry.h"

class FoundEntriesModel : public KeyedListModel<FoundEntry, &FoundEntry::id> {
    Q_OBJECT

public:
    using KeyedListModel::KeyedListModel;
};

// The kinds of content below the header of the conversation list.
namespace ConversationListContent {
Q_NAMESPACE
QML_ELEMENT

enum Type {
    AllConversations, // without a search
    Loading,
    Error,
    NothingFound,
    FoundConversations,
    ConversationSummaries,
    MessageHits,
};
Q_ENUM_NS(Type)
} // namespace ConversationListContent

struct ConversationListHeaderState {
    Q_GADGET
    QML_VALUE_TYPE(conversationListHeaderState)
    Q_PROPERTY(ConversationListContent::Type content MEMBER content)
    Q_PROPERTY(QString searchText MEMBER searchText)

public:
    ConversationListContent::Type content = ConversationListContent::AllConversations;
    QString searchText; // of the found messages

    bool operator==(const ConversationListHeaderState&) const = default;
};

// Selects what the conversation list shows.
class ConversationListHeaderCubit : public StateHolder<ConversationListHeaderState> {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(ConversationListHeaderState state READ state NOTIFY stateChanged)
    Q_PROPERTY(QAbstractItemModel* entries READ entries CONSTANT)

public:
    explicit ConversationListHeaderCubit(QObject* parent = nullptr);

    // The found summaries or messages.
    QAbstractItemModel* entries() { return &m_entries; }

    Q_INVOKABLE void followSearchResults();

Q_SIGNALS:
    void found(); // results of a new query

private:
    void show(const std::optional<ConversationSearchResults>& results);

    FoundEntriesModel m_entries;
    ConversationQuery m_query; // of the shown entries
    Subscription m_results;
};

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

// What stands below the header of the conversation list.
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
    QString searchText; // by which the messages were found

    bool operator==(const ConversationListHeaderState&) const = default;
};

// Tells the conversation list what it shows.
class ConversationListHeaderCubit : public StateHolder<ConversationListHeaderState> {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(ConversationListHeaderState state READ state NOTIFY stateChanged)
    Q_PROPERTY(QAbstractItemModel* entries READ entries CONSTANT)

public:
    explicit ConversationListHeaderCubit(QObject* parent = nullptr);

    // The summaries or messages.
    QAbstractItemModel* entries() { return &m_entries; }

    Q_INVOKABLE void followSearchResults();

Q_SIGNALS:
    void found(); // by another query than before

private:
    void show(const std::optional<ConversationSearchResults>& results);

    FoundEntriesModel m_entries;
    ConversationQuery m_query; // of the shown entries
    Subscription m_results;
};

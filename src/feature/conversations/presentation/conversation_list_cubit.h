#pragma once

#include "core/messaging/live_connection.h"
#include "core/state/state_holder.h"
#include "core/ui/lists/keyed_list_model.h"
#include "feature/conversations/domain/chat_history.h"
#include "feature/conversations/domain/search/conversation_search_state.h"
#include "feature/conversations/presentation/conversation_details.h"

#ifndef Q_MOC_RUN
#include <span>
#endif

class ConversationsModel : public KeyedListModel<ConversationRow, &ConversationRow::id> {
    Q_OBJECT

public:
    using KeyedListModel::KeyedListModel;
};

struct ConversationListState {
    Q_GADGET
    QML_VALUE_TYPE(conversationListState)
    Q_PROPERTY(bool isLoading MEMBER isLoading)
    Q_PROPERTY(bool isEmpty MEMBER isEmpty)

public:
    bool isLoading = true; // no conversation is stored and the first request is pending
    bool isEmpty = true;

    bool operator==(const ConversationListState&) const = default;
};

// All conversations, or those that match a filter. Details are loaded only for the visible rows.
class ConversationListCubit : public StateHolder<ConversationListState> {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(ConversationListState state READ state NOTIFY stateChanged)
    Q_PROPERTY(QAbstractItemModel* conversations READ conversations CONSTANT)

public:
    explicit ConversationListCubit(QObject* parent = nullptr);

    QAbstractItemModel* conversations() { return &m_model; }

    Q_INVOKABLE void startConversationList();
    Q_INVOKABLE void refreshConversationList();

    // Sets the range of visible rows.
    Q_INVOKABLE void showRows(int first, int last);

Q_SIGNALS:
    void filterChanged();

private:
    void showResults(const std::optional<ConversationSearchResults>& results);
    void show(const ListedConversations& conversations);
    std::span<const ListedConversation> inView(int margin) const;
    void updateDetails();
    ConversationRow rowOf(const ListedConversation& conversation) const;
    void showList();
    void showDetails();
    void showDetailsSoon();
    void fetchHistories();

    std::shared_ptr<ConversationList> m_list;
    std::shared_ptr<LastConversationDao> m_stored;
    std::shared_ptr<ChatHistory> m_history;
    std::shared_ptr<ConversationCalls> m_calls;
    std::shared_ptr<LiveConnection> m_connection;
    std::optional<ConversationDetails> m_details;
    ConversationsModel m_model;
    ListedConversations m_conversations; // currently shown
    std::optional<ConversationQuery> m_filter; // of m_conversations; null: all conversations
    bool m_isShowPending = false;
    int m_first = 0;
    int m_last = -1; // until the view reports its rows
    QHash<QString, qint64> m_requested; // last message time at the latest request, by id
    int m_fetching = 0;
    Subscription m_callChanges;
    Subscription m_changes;
    Subscription m_results;
    Subscription m_fetched;
    Subscription m_connections;
};

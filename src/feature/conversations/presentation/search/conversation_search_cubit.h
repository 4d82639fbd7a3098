#pragma once

#include "core/async/clock.h"
#include "core/state/state_holder.h"
#include "feature/conversations/domain/search/conversation_search_state.h"

#include <QtQml/qqmlregistration.h>

struct ConversationSearchPanelState {
    Q_GADGET
    QML_VALUE_TYPE(conversationSearchPanelState)
    Q_PROPERTY(QString searchText MEMBER searchText)
    Q_PROPERTY(bool isSearchable READ isSearchable)
    Q_PROPERTY(bool isSearching MEMBER isSearching)
    Q_PROPERTY(bool isFilterSectionOpen MEMBER isFilterSectionOpen)
    Q_PROPERTY(bool isFilterActive MEMBER isFilterActive)
    Q_PROPERTY(int hitCount MEMBER hitCount)

public:
    QString searchText; // in the field
    bool isSearching = false; // for the text in the field
    bool isFilterSectionOpen = false;
    bool isFilterActive = false;
    int hitCount = -1; // -1: no search and no filter

    bool isSearchable() const { return searchText.trimmed().size() >= 3; }

    bool operator==(const ConversationSearchPanelState&) const = default;
};

// The search panel above the conversation list.
class ConversationSearchCubit : public StateHolder<ConversationSearchPanelState> {
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(ConversationSearchPanelState state READ state NOTIFY stateChanged)

public:
    explicit ConversationSearchCubit(QObject* parent = nullptr);

    Q_INVOKABLE void initConversationSearch();
    Q_INVOKABLE void onConversationSearchTextChanged(const QString& text);
    Q_INVOKABLE void startConversationSearch();
    Q_INVOKABLE void toggleFilterSection();

    // Ends the search and the filter, so that all conversations are shown again.
    Q_INVOKABLE void endConversationSearch();

    // Asks the service to build its search index, at most once in five minutes.
    Q_INVOKABLE void requestInitIndexThrottled();

private:
    bool isSearching(const QString& text) const;

    std::shared_ptr<ConversationSearchState> m_search;
    std::shared_ptr<ConversationHistoryRepository> m_history;
    std::shared_ptr<Clock> m_clock;
    Subscription m_results;
    Subscription m_filter;
};

#pragma once

#include "feature/conversations/domain/conference_info.h"
#include "feature/conversations/domain/conversation_list.h"
#include "feature/conversations/domain/search/conversation_filter.h"

#include <QSet>

// The stored conversations that match the read state and the contact of a filter.
class MatchingConversations {
public:
    MatchingConversations(const ConversationFilter& filter, ListedConversations conversations,
        QSet<QString> groupsOfContact);

    const ListedConversations& conversations() const { return m_conversations; }

    bool contains(const Interlocutor& interlocutor, const QString& conversationId) const;

private:
    std::optional<Interlocutor> m_contact;
    QSet<QString> m_groupsOfContact;
    std::optional<QSet<QString>> m_unread; // conversation ids
    ListedConversations m_conversations;
};

// Reports the conversations that match a filter, now and after each change.
struct MatchingConversationsUseCase {
    std::shared_ptr<ConversationList> list;
    std::shared_ptr<ConferenceInfoLocalRepository> conferences;

    [[nodiscard]] Subscription operator()(const ConversationFilter& filter,
        std::function<void(const MatchingConversations&)> listener) const;
};

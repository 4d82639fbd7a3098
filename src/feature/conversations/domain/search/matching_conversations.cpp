/*
 * Decides which stored conversations pass the contact and the read state of a filter. The use case
 * gathers two inputs, the conversation list and the groups of the contact, and reports a new
 * snapshot when either changes, once both are known. A snapshot collects the unread ids when it is
 * built, so that contains() needs only set lookups.
 */
#include "feature/conversations/domain/search/matching_conversations.h"

MatchingConversations::MatchingConversations(const ConversationFilter& filter,
    ListedConversations conversations, QSet<QString> groupsOfContact)
    : m_contact(filter.contact)
    , m_groupsOfContact(std::move(groupsOfContact))
    , m_conversations(std::move(conversations))
{
    if (!filter.onlyUnread)
        return;
    // An empty set differs from no set: if only unread conversations are wanted and there are
    // none, nothing matches.
    m_unread.emplace();
    for (const ListedConversation& conversation : *m_conversations) {
        if (conversation.isUnread)
            m_unread->insert(conversation.conversationId);
    }
}

bool MatchingConversations::contains(
    const Interlocutor& interlocutor, const QString& conversationId) const
{
    if (m_unread && !m_unread->contains(conversationId))
        return false;
    return !m_contact || interlocutor == *m_contact
        || (interlocutor.isConference() && m_groupsOfContact.contains(interlocutor.id));
}

Subscription MatchingConversationsUseCase::operator()(const ConversationFilter& filter,
    std::function<void(const MatchingConversations&)> listener) const
{
    struct Followed {
        ListedConversations conversations;
        std::optional<QSet<QString>> groups;
        Subscription changes;
        Subscription memberships;
    };
    const auto followed = std::make_shared<Followed>();
    // The callbacks get a plain pointer because the object itself holds their subscriptions. A
    // shared pointer here could keep both alive forever.
    const auto notify = [filter, listener = std::move(listener), known = followed.get()] {
        if (known->conversations && known->groups)
            listener({filter, known->conversations, *known->groups});
    };
    if (filter.contact && !filter.contact->isConference()) {
        followed->memberships = conferences->watchConferencesOf(filter.contact->id)
                                    .subscribe([=, known = followed.get()](const auto& groups) {
                                        known->groups = groups;
                                        notify();
                                    });
    } else {
        // No groups are needed here, but the set must exist, or notify() would wait for it and
        // never report.
        followed->groups.emplace();
    }
    followed->changes = list->conversations.subscribe(
        [=, known = followed.get()](const ListedConversations& conversations) {
            known->conversations = conversations;
            notify();
        });
    return Subscription(followed);
}

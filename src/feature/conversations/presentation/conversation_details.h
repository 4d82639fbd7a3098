#pragma once

#include "core/ui/avatars/interlocutor_profiles.h"
#include "feature/conversations/domain/conference_info.h"
#include "feature/conversations/presentation/conversation_row.h"

#include <QHash>

// Follows the names, presence and members of the visible rows, and remembers the last values of
// rows that were visible before.
class ConversationDetails {
public:
    // Calls `onChange` after each change of a detail.
    ConversationDetails(std::shared_ptr<InterlocutorProfiles> profiles,
        std::shared_ptr<ConferenceInfoLocalRepository> conferences, std::function<void()> onChange)
        : m_profiles(std::move(profiles))
        , m_conferences(std::move(conferences))
        , m_onChange(std::move(onChange))
    {
    }

    void follow(const QList<Interlocutor>& inView);
    void setPreview(const QString& id, std::optional<ConversationPreview> preview);

    ConversationRowDetails of(const QString& id) const { return m_known.value(id); }

private:
    struct Followed {
        Subscription title;
        Subscription members;
        Subscription presence;
        QString senderId; // of the preview; empty for the signed-in user
        Subscription sender;
    };

    Followed startFollowing(const Interlocutor& interlocutor);
    void change(const QString& id, const std::function<void(ConversationRowDetails&)>& edit);

    std::shared_ptr<InterlocutorProfiles> m_profiles;
    std::shared_ptr<ConferenceInfoLocalRepository> m_conferences;
    std::function<void()> m_onChange;
    QHash<QString, ConversationRowDetails> m_known;
    std::map<QString, Followed> m_followed;
};

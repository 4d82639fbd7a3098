/*
 * Supplies names without any profile lookup: a person's id as it is, and for a group the numbers
 * of its members from the conference repository. The listeners for avatars and presence are never
 * called, so callers must do without these values.
 */
#pragma once

#include "core/ui/avatars/interlocutor_profiles.h"
#include "feature/conversations/domain/conference_info.h"

// Names people by their numbers and groups by those of their members.
class NumberProfiles : public InterlocutorProfiles {
public:
    explicit NumberProfiles(std::shared_ptr<ConferenceInfoLocalRepository> conferences)
        : m_conferences(std::move(conferences))
    {
    }

    [[nodiscard]] Subscription followDisplayName(
        const Interlocutor& interlocutor, std::function<void(const QString&)> listener) override;
    [[nodiscard]] Subscription followAvatar(const Interlocutor& /*interlocutor*/,
        std::function<void(const AvatarRecord&)> /*listener*/) override
    {
        return {};
    }
    [[nodiscard]] Subscription followPresence(
        const QString& /*userId*/, std::function<void(PresenceStatus)> /*listener*/) override
    {
        return {};
    }

private:
    // Needed only for groups, because a person's id is already in the interlocutor.
    std::shared_ptr<ConferenceInfoLocalRepository> m_conferences;
};

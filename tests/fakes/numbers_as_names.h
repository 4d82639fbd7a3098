#pragma once

#include "core/ui/avatars/interlocutor_profiles.h"

// Uses the users' numbers as their display names.
class NumbersAsNames : public InterlocutorProfiles {
public:
    Subscription followDisplayName(
        const Interlocutor& interlocutor, std::function<void(const QString&)> listener) override
    {
        listener(interlocutor.id);
        return {};
    }
    Subscription followAvatar(const Interlocutor& /*interlocutor*/,
        std::function<void(const AvatarRecord&)> /*listener*/) override
    {
        return {};
    }
    Subscription followPresence(
        const QString& /*userId*/, std::function<void(PresenceStatus)> /*listener*/) override
    {
        return {};
    }
};

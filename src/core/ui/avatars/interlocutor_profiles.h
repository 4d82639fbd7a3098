#pragma once

#include "core/async/stream.h"
#include "core/domain/interlocutor.h"
#include "core/messaging/presence_status.h"

#include <QString>

// The URLs of the pictures of one user or group conversation, by size.
struct InterlocutorAvatarUrls {
    QString smallAddress;
    QString bigAddress;
    QString largeAddress;

    bool operator==(const InterlocutorAvatarUrls&) const = default;
};

// An update of an avatar. Null fields haven't changed.
struct AvatarRecord {
    std::optional<InterlocutorAvatarUrls> urls;
    std::optional<int> version;
    std::optional<QString> pictureData;
};

// The names, avatars and presence of users and group conversations, for views that show them. A new
// listener first gets the data that is already known.
class InterlocutorProfiles {
public:
    virtual ~InterlocutorProfiles() = default;

    // The name is empty if there is none.
    [[nodiscard]] virtual Subscription followDisplayName(
        const Interlocutor& interlocutor, std::function<void(const QString&)> listener)
        = 0;
    [[nodiscard]] virtual Subscription followAvatar(
        const Interlocutor& interlocutor, std::function<void(const AvatarRecord&)> listener)
        = 0;
    [[nodiscard]] virtual Subscription followPresence(
        const QString& userId, std::function<void(PresenceStatus)> listener)
        = 0;

    // The URLs where a user's picture would be. Also works for unknown users.
    virtual InterlocutorAvatarUrls avatarUrlsOf(const QString& /*userId*/) const { return {}; }

    // The text that a user has written next to the status.
    [[nodiscard]] virtual Subscription followDescription(
        const QString& /*userId*/, std::function<void(const QString&)> /*listener*/)
    {
        return {};
    }
};

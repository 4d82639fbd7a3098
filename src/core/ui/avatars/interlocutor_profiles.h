#pragma once

#include "core/async/stream.h"
#include "core/domain/interlocutor.h"
#include "core/messaging/presence_status.h"

#include <QString>

// Where the pictures of one person or group conversation are, by their size.
struct InterlocutorAvatarUrls {
    QString smallAddress;
    QString bigAddress;
    QString largeAddress;

    bool operator==(const InterlocutorAvatarUrls&) const = default;
};

// News of an avatar. What isn't given stays as it was.
struct AvatarRecord {
    std::optional<InterlocutorAvatarUrls> urls;
    std::optional<int> version;
    std::optional<QString> pictureData;
};

// What views follow of the people and group conversations that they show. A new follower first
// gets what is known already.
class InterlocutorProfiles {
public:
    virtual ~InterlocutorProfiles() = default;

    // An empty name when there is none.
    [[nodiscard]] virtual Subscription followDisplayName(
        const Interlocutor& interlocutor, std::function<void(const QString&)> listener)
        = 0;
    [[nodiscard]] virtual Subscription followAvatar(
        const Interlocutor& interlocutor, std::function<void(const AvatarRecord&)> listener)
        = 0;
    [[nodiscard]] virtual Subscription followPresence(
        const QString& userId, std::function<void(PresenceStatus)> listener)
        = 0;

    // Where the picture of a person is, if there is one: also of somebody of whom nothing is known.
    virtual InterlocutorAvatarUrls avatarUrlsOf(const QString& /*userId*/) const { return {}; }

    // What somebody has written beside their status.
    [[nodiscard]] virtual Subscription followDescription(
        const QString& /*userId*/, std::function<void(const QString&)> /*listener*/)
    {
        return {};
    }
};

#pragma once

#include "core/api/settled.h"
#include "feature/contacts/domain/public_profile.h"

#include <QJsonObject>

// An address of the account that came from its registration.
struct UserChannels {
    QString mobile;
    QString registrationPhoneNumber;
    QString email;

    bool operator==(const UserChannels&) const = default;
};

// What has changed of the user's own entry in the public directory. What is left out stays.
struct OwnProfileUpdate {
    std::optional<QString> name = {};
    std::optional<QString> surname = {};
    QString birth = {}; // "31/12/1999"
    std::optional<QString> city = {};
    std::optional<Gender> gender = {};
    std::optional<QString> phone = {};
    std::optional<QString> email = {};

    // As the directory takes it. Name and city can't be emptied.
    QJsonObject toJson() const;

    bool operator==(const OwnProfileUpdate&) const = default;
};

class OwnAccountRepository : public KeptAlive {
public:
    virtual Task<ApiResult<UserChannels>> fetchUserChannels() = 0;
    virtual Task<ApiResult<>> updateOwnProfile(OwnProfileUpdate update) = 0;

    // Of the group in the organization, after those above it.
    virtual Task<ApiResult<QStringList>> fetchOwnGroupNames() = 0;
};

// What no page of the user's own data can do without.
struct OwnData {
    PublicProfile profile;
    UserChannels channels;
};

struct LoadOwnDataUseCase {
    LoadOwnPublicProfileUseCase loadProfile;
    std::shared_ptr<OwnAccountRepository> account;

    // Both are asked for at once.
    Task<ApiResult<OwnData>> operator()(this LoadOwnDataUseCase self)
    {
        auto profileTask = settled(self.loadProfile(), "Failed to get user profile");
        auto channelsTask
            = settled(self.account->fetchUserChannels(), "Failed to get the user's channels");
        const ApiResult<PublicProfile> profile = co_await profileTask;
        const ApiResult<UserChannels> channels = co_await channelsTask;
        if (!profile)
            co_return profile.error();
        if (!channels)
            co_return channels.error();
        co_return OwnData{*profile, *channels};
    }
};

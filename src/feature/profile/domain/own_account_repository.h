#pragma once

#include "core/api/api_http_client.h"
#include "core/api/settled.h"
#include "feature/profile/domain/own_profile_update.h"

// An address of the account that came from its registration.
struct UserChannels {
    QString mobile;
    QString registrationPhoneNumber;
    QString email;

    bool operator==(const UserChannels&) const = default;
};

class OwnAccountRepository : public KeptAlive {
public:
    OwnAccountRepository(ApiHttpClient accounts, ApiHttpClient directory,
        ApiHttpClient organizations, quint32 number)
        : m_accounts(std::move(accounts))
        , m_directory(std::move(directory))
        , m_organizations(std::move(organizations))
        , m_user(QStringLiteral("user,%1").arg(number))
    {
    }

    Task<ApiResult<UserChannels>> fetchUserChannels();
    Task<ApiResult<>> updateOwnProfile(OwnProfileUpdate update);

    // Of the group in the organization, after those above it.
    Task<ApiResult<QStringList>> fetchOwnGroupNames();

private:
    ApiHttpClient m_accounts;
    ApiHttpClient m_directory;
    ApiHttpClient m_organizations;
    QString m_user;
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

#pragma once

#include "core/api/api_http_client.h"
#include "core/api/settled.h"
#include "feature/profile/domain/own_profile_update.h"

// The phone numbers and the e-mail address from the registration of the account.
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

    // Returns the names of the user's group and of the groups that contain it, the topmost first.
    Task<ApiResult<QStringList>> fetchOwnGroupNames();

private:
    ApiHttpClient m_accounts;
    ApiHttpClient m_directory;
    ApiHttpClient m_organizations;
    QString m_user;
};

// The data that every page about the user's own profile needs.
struct OwnData {
    PublicProfile profile;
    UserChannels channels;
};

struct LoadOwnDataUseCase {
    LoadOwnPublicProfileUseCase loadProfile;
    std::shared_ptr<OwnAccountRepository> account;

    // Sends both requests at the same time.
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

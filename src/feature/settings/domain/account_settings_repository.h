#pragma once

#include "core/api/api_http_client.h"
#include "core/domain/signed_in_user.h"

// The switches of the user's account, which the server keeps.
struct UserSettings {
    bool privacy = false; // strangers may write to the user, and find them in the directory
    bool readStatus = false; // everybody sees the user's status
    bool commercialConsent = false; // to commercial e-mails

    bool operator==(const UserSettings&) const = default;
};

class AccountSettingsRepository : public KeptAlive {
public:
    AccountSettingsRepository(ApiHttpClient http, SignedInUser user)
        : m_http(std::move(http))
        , m_user(user)
    {
    }

    Task<ApiResult<UserSettings>> load();

    // All at once; gives what the server has then.
    Task<ApiResult<UserSettings>> save(UserSettings settings);

private:
    ApiRequest request(const QByteArray& method) const;

    ApiHttpClient m_http;
    SignedInUser m_user;
};

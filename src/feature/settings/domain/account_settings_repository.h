#pragma once

#include "core/api/api_http_client.h"
#include "core/domain/signed_in_user.h"

// The settings of the user's account, which are stored on the server.
struct UserSettings {
    bool privacy = false; // strangers may write to the user, and find them in the directory
    bool readStatus = false; // all users see the user's status
    bool commercialConsent = false; // the user agreed to commercial e-mails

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

    // Saves all settings at once, and returns the settings that the server then has.
    Task<ApiResult<UserSettings>> save(UserSettings settings);

private:
    ApiRequest request(const QByteArray& method) const;

    ApiHttpClient m_http;
    SignedInUser m_user;
};

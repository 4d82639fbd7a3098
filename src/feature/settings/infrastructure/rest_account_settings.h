/*
 * Declares the settings requests of one signed-in user. Loading and saving share a private method
 * that builds the request; the client and the user are set in the constructor.
 */
#pragma once

#include "core/api/api_http_client.h"
#include "core/domain/signed_in_user.h"
#include "feature/settings/domain/account_settings.h"

class RestAccountSettings : public AccountSettingsRepository {
public:
    RestAccountSettings(ApiHttpClient http, SignedInUser user)
        : m_http(std::move(http))
        , m_user(user)
    {
    }

    Task<ApiResult<UserSettings>> load() override;
    Task<ApiResult<UserSettings>> save(UserSettings settings) override;

private:
    ApiRequest request(const QByteArray& method) const;

    ApiHttpClient m_http;
    SignedInUser m_user;
};

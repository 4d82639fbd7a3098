/*
 * Holds what the requests about the user's own account need: one HTTP client each for accounts,
 * directory and organizations, and the path segment that names the user.
 */
#pragma once

#include "core/api/api_http_client.h"
#include "feature/profile/domain/own_profile_update.h"

class RestOwnAccount : public OwnAccountRepository {
public:
    RestOwnAccount(ApiHttpClient accounts, ApiHttpClient directory, ApiHttpClient organizations,
        quint32 number)
        : m_accounts(std::move(accounts))
        , m_directory(std::move(directory))
        , m_organizations(std::move(organizations))
        , m_user(QStringLiteral("user,%1").arg(number))
    {
    }

    Task<ApiResult<UserChannels>> fetchUserChannels() override;
    Task<ApiResult<>> updateOwnProfile(OwnProfileUpdate update) override;
    Task<ApiResult<QStringList>> fetchOwnGroupNames() override;

private:
    ApiHttpClient m_accounts;
    ApiHttpClient m_directory;
    ApiHttpClient m_organizations;
    /* Built once from the number: 42 gives "user,42". */
    QString m_user;
};
